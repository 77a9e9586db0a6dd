/*
 * Encodes a clip with libvorbis and writes it as an Ogg stream in one pass. Samples enter the
 * encoder in chunks; finished blocks pass through its bitrate management and come out as packets,
 * which the Ogg layer gathers into pages for the file. The three header packets go first, since a
 * decoder needs them before the audio.
 */
#include "Ogg.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <fstream>
#include <stdexcept>

void WriteOgg(const std::string& path, const Clip& clip, double quality, std::optional<Loop> loop) {
    std::ofstream file(path, std::ios::binary);
    const int channels = clip.left == clip.right ? 1 : 2;

    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, channels, SampleRate, static_cast<float>(quality)))
        throw std::runtime_error("the Vorbis encoder rejects the quality setting");
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    if (loop) {  // SDL_mixer reads both tags and repeats exactly this section
        vorbis_comment_add_tag(&comment, "LOOPSTART", std::to_string(loop->start).c_str());
        vorbis_comment_add_tag(&comment, "LOOPLENGTH", std::to_string(loop->length).c_str());
    }
    vorbis_dsp_state state;
    vorbis_block block;
    vorbis_analysis_init(&state, &info);
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);  // a fixed serial number keeps rebuilt files identical

    // `nextPage` is ogg_stream_pageout, which holds back a page that isn't full yet, or ogg_stream_flush.
    const auto writePages = [&](auto nextPage) {
        ogg_page page;
        while (nextPage(&stream, &page)) {
            file.write(reinterpret_cast<char*>(page.header), page.header_len);
            file.write(reinterpret_cast<char*>(page.body), page.body_len);
        }
    };
    ogg_packet packets[3];
    vorbis_analysis_headerout(&state, &comment, &packets[0], &packets[1], &packets[2]);
    for (auto& packet : packets) ogg_stream_packetin(&stream, &packet);
    // Vorbis requires the audio to begin on a new page, so the headers are flushed even if their
    // last page isn't full.
    writePages(ogg_stream_flush);

    constexpr size_t MaxFrames = 4096;  // passed to the encoder at a time
    for (size_t start = 0;; start += MaxFrames) {
        // A clip of 5000 frames gives counts of 4096, 904 and 0. Sizes are unsigned, so without
        // the comparison the difference would wrap around once `start` is past the end.
        const size_t count = start < clip.Size() ? std::min(MaxFrames, clip.Size() - start) : 0;
        if (count) {
            float** buffer = vorbis_analysis_buffer(&state, static_cast<int>(count));
            std::copy_n(clip.left.begin() + start, count, buffer[0]);
            if (channels == 2) std::copy_n(clip.right.begin() + start, count, buffer[1]);
        }
        vorbis_analysis_wrote(&state, static_cast<int>(count));  // a count of 0 ends the stream
        // The encoder keeps samples until a block is complete, so one chunk can yield no block or
        // several.
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&state, &packet)) ogg_stream_packetin(&stream, &packet);
        }
        writePages(ogg_stream_pageout);
        if (!count) break;
    }
    writePages(ogg_stream_flush);

    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    file.close();
    // Errors stay set in the stream, and closing writes what is still buffered, so this one check
    // covers opening and all writing.
    if (!file) throw std::runtime_error("cannot write " + path);
}
