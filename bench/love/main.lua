-- Does the same as "Sprites" in ScreenBench.cpp: moves and draws 2,000 soft discs of 64 x 64 pixels. Then reads one pixel
-- back, which waits until the frame is finished.
local discCount, warmUpFrames, measuredFrames = 2000, 30, 300
local discs, image, canvas = {}, nil, nil

function love.load()
    local data = love.image.newImageData(64, 64)
    data:mapPixel(function(x, y)
        local distance = math.sqrt((x - 31.5) ^ 2 + (y - 31.5) ^ 2)
        return 1, 0.5, 0.7, math.max(0, math.min(1, (31 - distance) / 6))
    end)
    image = love.graphics.newImage(data)
    canvas = love.graphics.newCanvas(1280, 720)
    for i = 1, discCount do discs[i] = { phase = i * 0.37, x = 0, y = 0 } end
end

local function drawFrame(number)
    for i, disc in ipairs(discs) do
        local t = number / 60 + disc.phase
        disc.x = 640 + 560 * math.cos(t + i)
        disc.y = 360 + 300 * math.sin(t * 1.3 + i * 0.7)
    end
    love.graphics.setCanvas(canvas)
    love.graphics.clear(0, 0, 0)
    for _, disc in ipairs(discs) do love.graphics.draw(image, disc.x, disc.y, 0, 1, 1, 32, 32) end
    love.graphics.setCanvas()
    canvas:newImageData(1, 1, 640, 360, 1, 1)
end

function love.run()
    love.load()
    return function()
        for i = 1, warmUpFrames do drawFrame(i) end
        local start = love.timer.getTime()
        for i = 1, measuredFrames do drawFrame(i) end
        print(string.format("LOVE %d.%d: %.2f ms per frame", love._version_major, love._version_minor,
            (love.timer.getTime() - start) * 1000 / measuredFrames))
        return 0
    end
end
