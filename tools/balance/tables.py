"""Turns the texts of content/balance into the tables of the configuration database, always with the same result."""
import re
import shlex
from pathlib import Path
from types import SimpleNamespace as Record

REPOSITORY = Path(__file__).parents[2]
TEXTS = REPOSITORY / "content/balance"
GOALS = {"coins": 1, "dishes": 2, "likes": 3}
RULES = {"": 0, "bin": 1, "fire": 2, "leave": 3}
STARS = (1, 2, 3)
CHEF_STEP, GUEST_STEP = 0.1, 0.4      # seconds; the same as in app.txt


# Reading the texts

place = ""                            # the line being read, for error messages


def plain_lines(path):
    global place
    for number, line in enumerate((TEXTS / path).read_text().splitlines(), 1):
        place = f"{(TEXTS / path).relative_to(REPOSITORY)}:{number}"
        yield line
    place = ""


def lines(path):
    """The lines of a text as lists of words, without comments and blank lines."""
    for line in plain_lines(path):
        words = line.split("#")[0].replace("|", " | ").split()
        if words:
            yield words


def split(words):
    """The cells between the bars of a line."""
    return [cell.strip() for cell in " ".join(words).split("|")]


def numbers(cell):
    return [0, 0, 0] if cell == "-" else [int(n) for n in cell.split()]


def read_kitchens():
    kitchens = {}
    for words in lines("kitchens.txt"):
        key, rest = words[0], " ".join(words[1:])
        if key == "kitchen":
            name, world, levels, scene = split(words[2:])
            first, last = levels.split()[1].split("-")
            kitchen = Record(id=int(words[1]), name=name, world=int(world.split()[1]),
                             first=int(first), last=int(last), scene=scene, awards={}, dishes={}, halves={})
            kitchens[kitchen.id] = kitchen
        elif key == "street":
            kitchen.street, kitchen.street_first, kitchen.least, kitchen.lingers = map(int, words[1:])
        elif key == "places":
            places = [place.split() for place in rest.split(",")]
            kitchen.places = [(kind, int(point), int(steps)) for kind, point, steps in places]
        elif key == "foods":
            kitchen.foods = [tuple(map(int, food.split(":"))) for food in words[1:]]
        elif key == "station":
            kitchen.stations = {int(item): kind for item, kind in map(str.split, rest.split(","))}
        elif key == "half":
            name, item = split(words[2:])
            kitchen.halves[int(words[1])] = Record(name=name, items=[int(item)], award=0)
        elif key == "award":
            kitchen.awards |= {int(dish): int(words[1]) for dish in words[2:]}
        elif key == "dish":
            name, foods, items, recipe = split(words[2:])
            source, *extras = recipe.split()
            station, point = source.split("@")
            dish = Record(id=int(words[1]), name=name, base=station, items=[int(n) for n in items.split("+")],
                          station=0 if station == "-" else int(station.rstrip("abc")),
                          prepare=sum(int(n) for n in extras if n[0] == "+"),
                          points=[int(point)] + [int(n) for n in extras if n[0] != "+"])
            dish.kind = kitchen.stations.get(dish.station, "shelf")
            dish.starts = dish.kind in ("pan", "pot")
            dish.taps = len(dish.points) + (1 + dish.prepare) * dish.starts
            dish.level = max([kitchen.first] + [kitchen.foods[int(n) - 1][0] for n in foods.split("+") if n != "-"])
            dish.award = kitchen.awards.get(dish.id, 0)
            kitchen.dishes[dish.id] = dish
    return kitchens


def read_upgrades():
    """Items by restaurant and number. Lists have one entry per level."""
    upgrades = {}
    for words in lines("upgrades.txt"):
        if words[0] == "restaurant":
            items = upgrades[int(words[1])] = {}
        elif words[0] == "advice":
            for index, number in enumerate(map(int, words[1:]), 1):
                item = items[number]
                rank = next(r for r in (1, 2) if item.costs[r] != "-" and not item.advice[r])
                item.advice[rank] = index
        else:
            name, value, burns, places, costs, level = split(words[1:])
            costs = ["-"] + costs.split()
            items[int(words[0])] = Record(
                id=int(words[0]), name=name, value=numbers(value), burns=numbers(burns), places=numbers(places),
                level=int(level), costs=costs, advice=[0, 0, 0],
                coins=[int(c) if c.isdigit() else 0 for c in costs],
                gems=[int(c[:-1]) if c.endswith("g") else 0 for c in costs])
    return upgrades


def read_rules():
    """The effects of stars, peaks and goals, by name."""
    return {words[0]: tuple(map(float, words[1:])) for words in lines("levels/rules.txt")}


def read_plan(kitchen):
    """Curves, cells and hand-set levels of one restaurant."""
    path = next((TEXTS / "levels").glob(f"{kitchen.id}-*"))
    plan = Record(curves={}, cells=[], hand_set={}, stars=(1, 1, 1))
    for words in lines(path):
        if words[0] == "level":
            for name, value in zip(words[2::2], words[3::2]):
                plan.hand_set[words[1], name] = value
        elif words[0] == "stars":
            plan.stars = tuple(map(float, words[1:]))
        elif words[0].isdigit():
            assert int(words[0]) == kitchen.first + len(plan.cells), f"{path.name}: level {words[0]} is out of sequence"
            plan.cells += words[1:]
        else:
            plan.curves[words[0]] = tuple(map(float, words[1:]))
    return plan


# Orders

def half_up(x):
    return int(x + 0.5)


def deal(weights, skip):
    """Yields dishes endlessly, in proportion to their weights: always the one furthest behind its share, but none twice
    in an order. The caller sends the order so far."""
    credit, total, order = dict.fromkeys(weights, 0.0), sum(weights.values()), []
    while True:
        for dish, weight in weights.items():
            credit[dish] += weight / total
        dish = max((d for d in credit if d not in order), key=lambda d: (credit[d], d))
        credit[dish] -= 1
        if skip:
            skip -= 1
        else:
            order = yield dish


def make_orders(kitchen, number, star, dishes, count):
    """Makes `count` orders of one to three dishes, `dishes` on average. Stations share the work, with pans taking twice as
    much. A new dish is in every third order, and the first guest orders nothing else."""
    known = [dish for dish in kitchen.dishes.values() if dish.level <= number]
    weights = {dish.id: (1 + dish.starts) / sum(d.station == dish.station for d in known) for dish in known}
    new = [dish for level, dish in kitchen.foods if level == number]
    for dish in new:
        weights[dish] = sum(weights.values()) / 2
    dealer = deal(weights, number * 2 + star)
    following, orders, carry = next(dealer), [], 0.0
    for guest in range(count):
        wanted = dishes + (0.6 if guest % 2 else -0.6) * (dishes > 1.3) + carry
        size = min(3, len(known), max(1, half_up(wanted)))
        carry = wanted - size
        order = []
        while len(order) < size:
            order.append(following)
            following = dealer.send(order if len(order) < size else [])
        orders.append(order)
    if new:
        orders[0] = new[-1:]
    return orders


def order_taps(kitchen, order):
    return sum(kitchen.dishes[d].taps for d in order) + (len(order) + 1) // 2


def usual_dishes(kitchen, orders):
    """What can be cooked in advance, by station: only stations that always cook the same food have an entry."""
    foods = {}
    for dish in (kitchen.dishes[d] for order in orders for d in order):
        if dish.starts:
            foods.setdefault(dish.station, {})[dish.base] = dish
    return {station: next(iter(w.values())) for station, w in foods.items() if len(w) == 1}


# Levels

def work(kitchen, items, orders, progress, star, pace):
    """Seconds that a steady cook, tapping every `pace` seconds, needs per guest with these orders. The limit is either the
    cook's hands or the busiest station."""
    level = min(1, half_up(progress) + star - 1)               # the station level of players by then; the third is a bonus
    busy = dict.fromkeys(kitchen.stations, 0.0)
    for dish in (kitchen.dishes[d] for order in orders for d in order):
        if dish.station:
            item = items[dish.station]
            at_once = 1 if dish.kind == "cups" else item.places[level]
            busy[dish.station] += (item.value[level] + 1.5 * dish.starts) / at_once / len(orders)
    taps = sum(order_taps(kitchen, order) for order in orders) / len(orders)
    return max(2 + pace * taps + 0.1 * sum(busy.values()), 1.3 * max(busy.values()))


def first_served(kitchen):
    """Seconds until the first guests are seated and their dishes ready. Nothing is earned before that."""
    return 4 + GUEST_STEP * (kitchen.street + sum(steps for _, _, steps in kitchen.places) / len(kitchen.places))


def price(kitchen, items, dish, progress, star):
    """The price of a dish at this point of the game: it grows as the player buys upgrades."""
    growth = (0, 0.7, 1.5)[star - 1] + (0.9, 0.6, 0.4)[star - 1] * progress
    rank = int(growth)
    return sum(items[n].value[rank] + (items[n].value[rank + 1] - items[n].value[rank]) * (growth - rank)
               for n in kitchen.dishes[dish].items)


def plain_worth(kitchen, items, goal, orders):
    """What serving all orders earns a newcomer to the restaurant, without combos and upgrades."""
    dishes = [kitchen.dishes[dish] for order in orders for dish in order]
    return {1: sum(items[n].value[0] for dish in dishes for n in dish.items), 2: len(dishes), 3: len(orders)}[goal]


def make_level(kitchen, items, plan, rules, number, star):
    """One level at one star: settings, arrival interval and orders."""
    index = number - kitchen.first
    progress = index / (kitchen.last - kitchen.first)
    own_cell, cell = plan.cells[index], plan.cells[(index + star - 1) % len(plan.cells)]
    new = any(level == number for level, _ in kitchen.foods)
    tension = 1 if "!" in own_cell else -1 if "~" in own_cell or new else 0
    goal, *extras = cell.strip("!~").split("/")
    needed = star <= key_star(number)                          # gives the level's key, so it is as easy as a first star
    column = 0 if needed else star - 1
    rush = star > 1 and tension > 0                            # later stars of a peak have no rule, only the clock
    clock = rush or "clock" in extras
    rule = "" if rush else next((e for e in extras if e != "clock"),
                                "leave" if goal == "dishes" and not clock and not needed else "")
    counted, timed, waits = rules[goal]

    def hand_set(name):
        return plan.hand_set.get((f"{number}.{star}", name))

    def curve(name):
        if hand_set(name):
            return float(hand_set(name))
        start, end = plan.curves[name]
        by_star, at_peak = rules[name][column], rules[name][3] * star / 2
        if name == "ask":
            by_star *= plan.stars[column]
        return (start + (end - start) * progress) * by_star * (1 + tension * at_peak)

    orders = make_orders(kitchen, number, star, curve("order"), 40)
    for guest, order in enumerate((hand_set("orders") or "").split(",")):
        if order:
            orders[guest] = [int(dish) for dish in order.split("+")]
    seconds = work(kitchen, items, orders, progress, star, rules["pace"][column])
    interval = min(12, max(kitchen.least, half_up(seconds * curve("tempo"))))
    length = half_up(curve("seconds") / 5) * 5 if clock else half_up(curve("guests"))
    orders = orders[:1 + (length - 5) // interval if clock else length]
    served = (length - first_served(kitchen)) / max(seconds, interval) if clock else length
    dishes = sum(map(len, orders)) / len(orders)
    worth = {"dishes": dishes, "likes": 1}.get(goal)
    if not worth:                                              # coins: prices, plus combos for large orders
        worth = sum(price(kitchen, items, d, progress, star) for o in orders for d in o) / len(orders) + 4 * (dishes - 1)
    share = curve("ask") * (timed if clock else counted) / 100
    target = served * worth * min(share, 1.2 if clock else 1)  # a fast cook achieves more than the steady one
    step = 5 if goal == "coins" else 1
    target = int(target / step) * step
    if needed and index < len(rules["newcomer"]):
        forgiving = plain_worth(kitchen, items, GOALS[goal], orders) * rules["newcomer"][index] / 100
        target = min(target, half_up(forgiving / step) * step)
    booster = {"fire": 1}.get(rule, 2 if clock else 3 if goal == "coins" else 0)
    if tension <= 0 or (kitchen.world == 1 and number < rules["booster from"][booster]):
        booster = 0
    pairs = kitchen.id in (2, 3) and not clock and index > 5   # every sixth guest comes with a friend
    return Record(
        number=number, star=star, mode=int(clock), goal=GOALS[goal], rule=RULES[rule], length=length,
        target=max(1, target),
        patience=min(90, max(20, half_up(4 * seconds * curve("calm") * waits)) + kitchen.lingers),
        gems=(star == 3) * (1 + (tension > 0)),
        booster=booster, combo=6, share=4, interval=interval, tension=tension, orders=orders,
        seats=[3 if pairs and guest % 6 == 5 else 0 for guest in range(len(orders))],
        usual=usual_dishes(kitchen, orders), calm=kitchen.id == 1 and star == 1 and number <= 4)


def make_levels(kitchens, upgrades):
    """All levels by restaurant, star and number."""
    booster_levels = next(row for row in read_sheets()["PriceBoostShop"][1] if row[0] == "3")
    rules, levels = {**read_rules(), "booster from": [int(level) for level in booster_levels]}, {}
    for kitchen in kitchens.values():
        plan = read_plan(kitchen)
        for star in STARS:
            for number in range(kitchen.first, kitchen.last + 1):
                levels[kitchen.id, star, number] = make_level(kitchen, upgrades[kitchen.id], plan, rules, number, star)
    return levels


def key_star(number):
    """The star that gives a level's key: the first, or the second early in every block of ten, where there is no peak."""
    return 2 if number > 10 and number % 10 == 3 else 1


def card_star(number):
    return 2 + number % 2


# The database

def program_version():
    return re.search(r"project\(.*? VERSION ([0-9.]+)", (REPOSITORY / "CMakeLists.txt").read_text())[1]


def read_sheets():
    """The tables that are copied as they are: {name: (columns, rows)}."""
    tables = {}
    for path in ("boosters.txt", "gifts.txt", "shop.txt", "resort.txt", "awards.txt", "app.txt"):
        for line in plain_lines(path):
            words = shlex.split(line.partition("|")[0], comments=True)
            if not words:
                continue
            if words[0] in ("sheet", "list", "work"):
                shape, name, key = words[:3]
                titles = line.partition("|")[2].split()
                columns, rows = tables.setdefault(name, ([key, *titles], []))
                if shape == "sheet":
                    rows.append([words[3]])
            elif shape == "sheet":
                position, row = int(words[0]), rows[-1]
                row += [0] * (position + 1 - len(row))
                row[position] = line.partition("|")[2].partition(" #")[0].strip().replace("{version}", program_version())
            elif shape == "work":                              # one line describes several jobs
                phase, jobs, cards, gems, pack = words
                first, last = (jobs.split("-") * 2)[:2]
                rows += [[job, phase, 0, cards, gems, pack] for job in range(int(first), int(last) + 1)]
            else:
                rows.append(words)
    for columns, rows in tables.values():
        width = max([len(columns), *map(len, rows)])
        columns += [f"c{n}" for n in range(len(columns), width)]
        for row in rows:
            row += [0] * (width - len(row))
    return tables


def make_tables(kitchens, upgrades, levels):
    """Every table of the configuration database: {name: (columns, rows)}."""
    tables = {}
    for kitchen in kitchens.values():
        for star in STARS:
            star_levels = [levels[kitchen.id, star, n] for n in range(kitchen.first, kitchen.last + 1)]
            tables[f"GamePlay{kitchen.id}{star}"] = (
                "Level mode goal rule length target patience c7 gems booster c10 combo share".split(),
                [[l.number, l.mode, l.goal, l.rule, l.length, l.target, l.patience, 0, l.gems, l.booster, 0, l.combo,
                  l.share] for l in star_levels])
            tables[f"Cus_Order{kitchen.id}{star}"] = (
                "ID_Level guest dish1 dish2 dish3 seat".split(),
                [[l.number, guest, *(order + [0, 0])[:3], seat] for l in star_levels
                 for guest, (order, seat) in enumerate(zip(l.orders, l.seats), 1)])
        tables[f"Upgrade_{kitchen.id}"] = (
            "IdProduct Rank value coins level name gems advice burns places".split(),
            [[i.id, r + 1, i.value[r], i.coins[r], i.level, i.name, i.gems[r], i.advice[r], i.burns[r], i.places[r]]
             for i in upgrades[kitchen.id].values() for r in range(3)])
    for world in sorted({kitchen.world for kitchen in kitchens.values()}):
        world_levels = [(k.id, n) for k in kitchens.values() if k.world == world for n in range(k.first, k.last + 1)]
        tables[f"TimeInitCus{world}"] = (
            "LEVELS star1 star2 star3".split(), [[n, *(levels[k, star, n].interval for star in STARS)] for k, n in world_levels])
        tables[f"ControllKey_{world}"] = ("Level key card".split(),   # levels outside the worlds give neither
                                          [[n, key_star(n), card_star(n)] for _, n in world_levels if world])
    tables["FOOD"] = (["IDRestaurant", *(f"food{n}" for n in range(1, 12))],
                      [[k.id, *([level for level, _ in k.foods] + [0] * 11)[:11]] for k in kitchens.values()])
    return {**tables, **read_sheets()}
