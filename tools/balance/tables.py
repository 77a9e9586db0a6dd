"""Turns the text files in content/balance into the tables of the configuration database.

A kitchen is a restaurant. Its items are what players can upgrade: stations, ingredients and decorations. Each item has
three upgrade levels, and its lists have one entry for each: upgrade_index 0 is upgrade level 1. A plain "level" is a level
of the game. content/balance/guide.md explains other terms, such as cell, peak and breather.
"""
import re
import shlex
from functools import reduce
from operator import add
from pathlib import Path
from types import SimpleNamespace as Record

from limits import Limits, parse_numbers

REPOSITORY = Path(__file__).parents[2]
TEXTS = REPOSITORY / "content/balance"
GOALS = {"coins": 1, "dishes": 2, "likes": 3}
RULES = {"": 0, "bin": 1, "fire": 2, "leave": 3}      # throw nothing away, burn nothing, let no guest leave unserved
STARS = (1, 2, 3)
CURVES = ("order", "guests", "seconds", "tempo", "calm", "ask")
BREATHER, NORMAL, PEAK = -1, 0, 1                     # the difficulty of a level compared with its neighbours
CHEF_STEP_SECONDS, GUEST_STEP_SECONDS = 0.1, 0.4      # as in app.txt
ANY_SEAT, TABLE_FOR_TWO = 0, 3                        # where a guest wants to sit


# Reading the texts

location = ""                         # file and line being read, for error messages


def read_lines(path):
    global location
    for number, line in enumerate((TEXTS / path).read_text("utf-8-sig").splitlines(), 1):
        location = f"{(TEXTS / path).relative_to(REPOSITORY)}:{number}"
        yield line
    location = ""


def read_words(path):
    """The lines of a text as lists of words, without comments and blank lines."""
    for line in read_lines(path):
        words = line.split("#")[0].replace("|", " | ").split()
        if words:
            yield words


def split_cells(words):
    """The cells between the bars of a line."""
    return [cell.strip() for cell in " ".join(words).split("|")]


def read_limits(path):
    return Limits(read_words("limits.txt"), path)


def refuse_missing_rows(limits):
    global location
    for location, fault in limits.find_missing():              # sets the location for the message of tools/balance/build
        raise ValueError(fault)


def parse_upgrade_values(cell, kind, limits):
    """One number for each upgrade level. "-" stands for zeros."""
    values = [0, 0, 0] if cell == "-" else [limits.parse(n, kind) for n in cell.split()]
    if len(values) != 3:
        raise ValueError(f"{cell or 'an empty cell'} should be three numbers, one for each upgrade level")
    return values


def read_kitchens():
    """The restaurants by number. kitchens.txt explains its keywords."""
    kitchens = {}
    for words in read_words("kitchens.txt"):
        keyword, rest = words[0], " ".join(words[1:])
        if keyword == "kitchen":
            name, world, levels, scene = split_cells(words[2:])
            first, last = levels.split()[1].split("-")
            kitchen = Record(id=int(words[1]), name=name, world=int(world.split()[1]),
                             first=int(first), last=int(last), scene=scene, awards={}, dishes={}, unfinished_dishes={})
            kitchens[kitchen.id] = kitchen
        elif keyword == "street":
            (kitchen.street_steps, kitchen.first_guest_steps,
             kitchen.min_interval, kitchen.extra_patience) = map(int, words[1:])
        elif keyword == "places":
            seats = [seat.split() for seat in rest.split(",")]
            kitchen.seats = [Record(chef_node=int(node), steps_from_door=int(steps)) for _, node, steps in seats]
        elif keyword == "foods":
            # For each food: the level that introduces it, and a dish that is new in that level
            kitchen.foods = [tuple(map(int, food.split(":"))) for food in words[1:]]
        elif keyword == "station":
            kitchen.stations = {int(item): kind for item, kind in map(str.split, rest.split(","))}
        elif keyword == "half":
            name, item = split_cells(words[2:])
            kitchen.unfinished_dishes[int(words[1])] = Record(name=name, items=[int(item)])
        elif keyword == "award":
            kitchen.awards |= {int(dish): int(words[1]) for dish in words[2:]}
        elif keyword == "dish":
            name, foods, items, recipe = split_cells(words[2:])
            base, *steps = recipe.split()                      # such as "2a@94 96 99" or "2b@71 +3"
            base, node = base.split("@")
            # `base` is what the station makes, before any toppings. Station 2 can make "2a" and "2b", for example.
            dish = Record(id=int(words[1]), name=name, location=location, base=base,
                          items=[int(n) for n in items.split("+")],
                          station=0 if base == "-" else int(base.rstrip("abc")),
                          extra_taps=sum(int(n) for n in steps if n[0] == "+"),
                          nodes=[int(node)] + [int(n) for n in steps if n[0] != "+"])
            dish.station_kind = kitchen.stations.get(dish.station, "shelf")
            dish.needs_pan = dish.station_kind in ("pan", "pot")
            dish.taps = len(dish.nodes) + (1 + dish.extra_taps) * dish.needs_pan
            food_levels = [kitchen.foods[int(n) - 1][0] for n in foods.split("+") if n != "-"]
            dish.first_level = max([kitchen.first] + food_levels)
            kitchen.dishes[dish.id] = dish
        else:
            raise ValueError(f"there is no keyword {keyword}")
    return kitchens


def read_upgrades():
    """The items of each restaurant, by number. `value` is the cooking time of a station, the price of an ingredient or the
    bonus of a decoration. `recommended_positions` is 1 for the upgrade that the game recommends first, 2 for the
    next, and 0 for those that it never recommends."""
    upgrades, limits = {}, read_limits("upgrades.txt")
    for words in read_words("upgrades.txt"):
        if words[0] == "restaurant":
            if int(words[1]) in upgrades:
                raise ValueError(f"restaurant {words[1]} is there twice")
            items = upgrades[int(words[1])] = {}
        elif words[0] == "advice":
            for position, number in enumerate(map(int, words[1:]), 1):
                if number not in items:
                    raise ValueError(f"there is no item {number}")
                item = items[number]
                upgrade_index = next(i for i in (1, 2) if item.costs[i] != "-" and not item.recommended_positions[i])
                item.recommended_positions[upgrade_index] = position
        else:
            if int(words[0]) in items:
                raise ValueError(f"item {words[0]} is there twice")
            name, value, burn_seconds, capacity, costs, unlock_level = split_cells(words[1:])
            costs = ["-"] + costs.split()                      # upgrade level 1 is not for sale
            if len(costs) != 3:
                raise ValueError(f"{name} needs two costs, for levels 2 and 3")
            items[int(words[0])] = Record(
                id=int(words[0]), name=name, location=location,
                value=parse_upgrade_values(value, "price" if capacity == "-" else "cooking-seconds", limits),
                burn_seconds=parse_upgrade_values(burn_seconds, "burning-seconds", limits),
                capacity=parse_upgrade_values(capacity, "places", limits),
                unlock_level=int(unlock_level), costs=costs, recommended_positions=[0, 0, 0],
                coins=[0 if c == "-" or c.endswith("g") else limits.parse(c, f"level-{level}-coins")
                       for level, c in enumerate(costs, 1)],
                gems=[limits.parse(c[:-1], "gems") if c.endswith("g") else 0 for c in costs])
    return upgrades


def read_adjustments(path):
    """The numbers in levels/rules.txt or donut-rules.txt, by keyword."""
    adjustments, limits = {}, read_limits("levels/rules.txt")
    for name, *numbers in read_words(path):
        limits.check_row(f"rules line {name}", numbers, location)
        adjustments[name] = tuple(map(float, numbers))
    refuse_missing_rows(limits)
    return adjustments


def check_cell(cell):
    """A cell of a plan is a goal, then optionally "clock" and a rule, such as "coins/clock/bin!"."""
    goal, *extras = cell.strip("!~").split("/")
    rules = [extra for extra in extras if extra != "clock"]
    if goal not in GOALS:
        raise ValueError(f"{cell}: there is no goal {goal}, only {', '.join(GOALS)}")
    if len(rules) > 1 or not set(rules) <= RULES.keys() - {""}:
        raise ValueError(f"{cell}: only clock and one of {', '.join(filter(None, RULES))} can follow a goal")


def read_plan(kitchen):
    """The plan for a restaurant's levels: curves, one cell for each level, and overrides for single levels."""
    global location
    path = next((TEXTS / "levels").glob(f"{kitchen.id}-*"))
    limits = read_limits(path)
    plan = Record(curves={}, cells=[], overrides={}, star_factors=(1, 1, 1))
    for words in read_words(path):
        if words[0] == "level":
            number, star = map(int, words[1].split("."))
            if not kitchen.first <= number <= kitchen.last or star not in STARS:
                raise ValueError(f"{kitchen.name} has no level {words[1]}")
            for name, value in zip(words[2::2], words[3::2], strict=True):
                if name not in (*CURVES, "orders"):
                    raise ValueError(f"there is no curve {name}")
                if (words[1], name) in plan.overrides:
                    raise ValueError(f"level {words[1]} has {name} twice")
                if name in CURVES:
                    limits.parse(value, name)
                elif unknown := set(map(int, re.findall(r"\d+", value))) - kitchen.dishes.keys():
                    raise ValueError(f"{kitchen.name} has no dish {min(unknown)}")
                plan.overrides[words[1], name] = value         # the key is ("27.3", "ask") for level 27, star 3
        elif words[0] == "stars":
            plan.star_factors = tuple(limits.parse(factor, "factor") for factor in words[1:])
        elif words[0].isdigit():
            if int(words[0]) != kitchen.first + len(plan.cells):
                raise ValueError(f"level {words[0]} is out of sequence")
            for cell in words[1:]:
                check_cell(cell)
            plan.cells += words[1:]
        elif words[0] in CURVES:
            start, end = words[1:]
            plan.curves[words[0]] = limits.parse(start, words[0]), limits.parse(end, words[0])
        else:
            raise ValueError(f"there is no curve {words[0]}")
    location = str(path.relative_to(REPOSITORY))               # for faults of the file as a whole
    if missing := [name for name in CURVES if name not in plan.curves]:
        raise ValueError(f"the curve {missing[0]} is missing")
    if len(plan.cells) != kitchen.last - kitchen.first + 1:
        raise ValueError(f"there are {len(plan.cells)} levels, but in kitchens.txt, {kitchen.name} has "
                         f"levels {kitchen.first}-{kitchen.last}")
    location = ""
    return plan


# Orders

def round_half_up(x):
    return int(x + 0.5)


def total_weight(weights):
    """Adds without sum(), which rounds differently since Python 3.12, so that guests would order other dishes."""
    return reduce(add, weights.values())


def pick_dishes(weights, skip):
    """Yields dishes endlessly, in proportion to their weights: always the one furthest behind its share, but never one
    that the guest's order already contains. The caller sends that order after each dish. Leaves out the first `skip`
    dishes, so that levels don't all start with the same ones."""
    credit, total, order = dict.fromkeys(weights, 0.0), total_weight(weights), []
    while True:
        for dish, weight in weights.items():
            credit[dish] += weight / total
        dish = max((d for d in credit if d not in order), key=lambda d: (credit[d], d))
        credit[dish] -= 1
        if skip:
            skip -= 1
        else:
            order = yield dish


# How much an order is larger than the average, guest by guest. The last guest of a shift comes at the end of a rush.
SMALL_THEN_LARGE = (-0.6, 0.6)
QUIET_THEN_BUSY = (-0.8, -0.8, -0.8, 0.8, 0.8, 0.8)
# With so many dishes per guest, nearly every guest would order a dish that is a third of all dishes.
LARGE_ORDER = 2.5


def make_orders(kitchen, number, star, dishes_per_guest, guest_count):
    """Makes 40 orders of one to three dishes. Stations share the work, with pans taking twice as much. About a third of all
    dishes ordered, or a fifth if orders are large, are the new dish, which is all that the first guest orders, or else the
    special of the day. `guest_count` is 0 if the level has a time limit instead."""
    available = [dish for dish in kitchen.dishes.values() if dish.first_level <= number]
    weights = {dish.id: (1 + dish.needs_pan) / sum(d.station == dish.station for d in available) for dish in available}
    new_dishes = [dish for level, dish in kitchen.foods if level == number]
    favourites, rhythm, start = new_dishes, SMALL_THEN_LARGE, 0
    if not new_dishes and kitchen.id > 1:                      # in Donut Corner, newcomers to the game get an even mix
        favourites, rhythm, start = [next(pick_dishes(weights, number + 2 * star))], QUIET_THEN_BUSY, -guest_count
    for dish in favourites:
        weights[dish] = total_weight(weights) / (4 if dishes_per_guest >= LARGE_ORDER else 2)
    picker = pick_dishes(weights, number * 2 + star)
    next_dish, orders, rounding_error = next(picker), [], 0.0
    for guest in range(40):
        variation = 0 if dishes_per_guest <= 1.3 else rhythm[(start + guest) % len(rhythm)]
        exact_size = dishes_per_guest + variation + rounding_error
        size = min(3, len(available), max(1, round_half_up(exact_size)))
        rounding_error = exact_size - size
        order = []
        while len(order) < size:
            order.append(next_dish)
            next_dish = picker.send(order if len(order) < size else [])
        orders.append(order)
    if new_dishes:
        orders[0] = new_dishes[-1:]
    return orders


def count_taps(kitchen, order):
    """The taps for cooking and serving an order. The chef carries two dishes at a time."""
    return sum(kitchen.dishes[d].taps for d in order) + (len(order) + 1) // 2


def dishes_to_cook_ahead(kitchen, orders):
    """For each station with pans, a dish whose food can be cooked before anybody orders it. Stations that cook different
    foods have none, because nobody knows which one will be ordered."""
    by_station = {}
    for dish in (kitchen.dishes[d] for order in orders for d in order):
        if dish.needs_pan:
            by_station.setdefault(dish.station, {})[dish.base] = dish
    return {station: next(iter(by_base.values())) for station, by_base in by_station.items() if len(by_base) == 1}


# Levels

def seconds_per_guest(kitchen, items, orders, progress, star, pace, pause):
    """The seconds that a steady cook, tapping every `pace` seconds and with a `pause` between guests, needs per guest with
    these orders. The limit is either the cook's hands or the busiest station."""
    # The station upgrades that players have by then. The third upgrade level isn't expected of anybody.
    upgrade_index = min(1, round_half_up(progress) + star - 1)
    # Assumes that a pan is in use for 1.5 s longer than its food cooks, and that no station is in use all the time.
    busy_seconds = dict.fromkeys(kitchen.stations, 0.0)
    for dish in (kitchen.dishes[d] for order in orders for d in order):
        if dish.station:
            item = items[dish.station]
            at_once = 1 if dish.station_kind == "cups" else item.capacity[upgrade_index]
            busy_seconds[dish.station] += (item.value[upgrade_index] + 1.5 * dish.needs_pan) / at_once / len(orders)
    taps = sum(count_taps(kitchen, order) for order in orders) / len(orders)
    return max(pause + pace * taps + 0.1 * sum(busy_seconds.values()), 1.3 * max(busy_seconds.values()))


def seconds_to_first_dish(kitchen):
    """Estimates the seconds until the first dishes are served. Nothing is earned before that."""
    steps_to_seat = sum(seat.steps_from_door for seat in kitchen.seats) / len(kitchen.seats)
    return 4 + GUEST_STEP_SECONDS * (kitchen.street_steps + steps_to_seat)


def dish_price(kitchen, items, dish, progress, star):
    """The price of a dish with the upgrades that players usually have at this stage of the game."""
    exact_index = (0, 0.7, 1.5)[star - 1] + (0.9, 0.6, 0.4)[star - 1] * progress     # between two upgrade levels
    lower = int(exact_index)
    return sum(items[n].value[lower] + (items[n].value[lower + 1] - items[n].value[lower]) * (exact_index - lower)
               for n in kitchen.dishes[dish].items)


def total_for_newcomer(kitchen, items, goal, orders):
    """The coins, dishes or likes that all orders bring to a newcomer to the restaurant, without combos and upgrades."""
    dishes = [kitchen.dishes[dish] for order in orders for dish in order]
    coins = sum(items[n].value[0] for dish in dishes for n in dish.items)
    return {GOALS["coins"]: coins, GOALS["dishes"]: len(dishes), GOALS["likes"]: len(orders)}[goal]


def make_level(kitchen, items, plan, adjustments, number, star):
    """One level at one star: settings, arrival interval and orders. content/balance/guide.md explains the calculation."""
    index = number - kitchen.first
    progress = index / (kitchen.last - kitchen.first)
    own_cell = plan.cells[index]
    cell = plan.cells[(index + star - 1) % len(plan.cells)]    # later stars use the next cells, to have other goals
    has_new_dish = any(level == number for level, _ in kitchen.foods)
    difficulty = PEAK if "!" in own_cell else BREATHER if "~" in own_cell or has_new_dish else NORMAL
    goal, *extras = cell.strip("!~").split("/")
    is_required = star <= key_star(number)                     # players need this star for the level's key: keep it easy
    column = 0 if is_required else star - 1                    # of rules.txt
    is_later_peak = star > 1 and difficulty == PEAK            # has a time limit instead of a rule
    is_timed = is_later_peak or "clock" in extras
    default_rule = "leave" if goal == "dishes" and not is_timed and not is_required else ""
    rule = "" if is_later_peak else next((extra for extra in extras if extra != "clock"), default_rule)
    percent_with_guests, percent_with_clock, patience_factor = adjustments[goal]
    if rule == "bin":
        patience_factor *= adjustments["bin"][column]

    def override(name):
        return plan.overrides.get((f"{number}.{star}", name))

    def curve(name):
        """The value of a curve for this level and star. guide.md lists the curves, such as "order"."""
        if override(name):
            return float(override(name))
        start, end = plan.curves[name]
        # rules.txt gives the change at a peak of star 2. It is half as large for star 1, and larger for star 3.
        star_factor, peak_change = adjustments[name][column], adjustments[name][3] * star / 2
        if name == "ask":
            star_factor *= plan.star_factors[column]
        return (start + (end - start) * progress) * star_factor * (1 + difficulty * peak_change)

    orders = make_orders(kitchen, number, star, curve("order"), 0 if is_timed else round_half_up(curve("guests")))
    for guest, order in enumerate((override("orders") or "").split(",")):     # such as "3+1,1" for the first two guests
        if order:
            orders[guest] = [int(dish) for dish in order.split("+")]
    seconds = seconds_per_guest(kitchen, items, orders, progress, star, adjustments["pace"][column], adjustments["pause"][0])
    interval = min(12, max(kitchen.min_interval, round_half_up(seconds * curve("tempo"))))
    length = round_half_up(curve("seconds") / 5) * 5 if is_timed else round_half_up(curve("guests"))
    orders = orders[:1 + (length - 5) // interval if is_timed else length]     # no guest comes in the last 5 seconds
    guests_served = (length - seconds_to_first_dish(kitchen)) / max(seconds, interval) if is_timed else length
    if goal == "coins":                                        # prices, plus combos for large orders
        gains = [sum(dish_price(kitchen, items, d, progress, star) for d in o) + 4 * (len(o) - 1) for o in orders]
    else:
        gains = [len(order) if goal == "dishes" else 1 for order in orders]
    # The goal is this fraction of what the steady cook achieves.
    demand = curve("ask") * (percent_with_clock if is_timed else percent_with_guests) / 100
    max_demand = 1.2 if is_timed else 1.1 if goal == "coins" else 1   # fast cooks beat the clock, and combos bring more coins
    target = guests_served * sum(gains) / len(gains) * min(demand, max_demand)
    if rule == "leave" and not is_timed:                       # a second chance doesn't bring back the guest who left
        target = min(target, sum(gains) - max(gains))
    step = 5 if goal == "coins" else 1
    target = int(target / step) * step                         # a round number of coins
    if is_required and index < len(adjustments["newcomer"]):
        newcomer_target = total_for_newcomer(kitchen, items, GOALS[goal], orders) * adjustments["newcomer"][index] / 100
        target = min(target, round_half_up(newcomer_target / step) * step)
    # The booster recommended before a peak; the game hides this while the booster is locked. Against the clock, pans that
    # can't burn save more time than quick ones. Double coins don't prevent a broken rule.
    no_burning, double_coins, no_booster = 1, 3, 0
    booster = (no_booster if difficulty != PEAK else double_coins if goal == "coins" and not rule else
               no_burning if rule or is_timed else no_booster)
    has_pairs = kitchen.id in (2, 3) and not is_timed and index > 5   # every sixth guest comes with a friend
    return Record(
        number=number, star=star, is_timed=is_timed, goal=GOALS[goal], rule=RULES[rule], length=length,
        target=max(1, target),
        patience=min(90, max(20, round_half_up(4 * seconds * curve("calm") * patience_factor)) + kitchen.extra_patience),
        gems=0 if star < 3 else 2 if difficulty == PEAK else 1,
        booster=booster, combo_seconds=6, patience_divisor=4, interval=interval, difficulty=difficulty, orders=orders,
        seats=[TABLE_FOR_TWO if has_pairs and guest % 6 == 5 else ANY_SEAT for guest in range(len(orders))],
        cook_ahead=dishes_to_cook_ahead(kitchen, orders),
        guests_never_leave=kitchen.id == 1 and star == 1 and number <= 4)


def refuse_unknown_items(kitchen, items):
    global location
    for dish in kitchen.dishes.values():
        for item in {*dish.items, dish.station} - {0, *items}:     # station 0 is a shelf
            location = dish.location
            raise ValueError(f"{dish.name} needs item {item}, which restaurant {kitchen.id} doesn't have in upgrades.txt")


def make_levels(kitchens, upgrades):
    """All levels by restaurant, star and number."""
    common_rules, levels = read_adjustments("levels/rules.txt"), {}
    donut_rules = read_adjustments("levels/donut-rules.txt")
    for kitchen in kitchens.values():
        items, plan = upgrades[kitchen.id], read_plan(kitchen)
        adjustments = donut_rules if kitchen.id == 1 else common_rules
        refuse_unknown_items(kitchen, items)
        for star in STARS:
            for number in range(kitchen.first, kitchen.last + 1):
                levels[kitchen.id, star, number] = make_level(kitchen, items, plan, adjustments, number, star)
    return levels


def key_star(number):
    """The star that gives a level's key: star 2 in levels 13, 23, 33 ..., which are never peaks, else star 1."""
    return 2 if number > 10 and number % 10 == 3 else 1


def card_star(number):
    """The star that gives a level's card for the resort: 2, 3, 1, 2, 3, 1 ..."""
    return 1 + number % 3


# The database

def program_version():
    return re.search(r"project\(.*? VERSION ([0-9.]+)", (REPOSITORY / "CMakeLists.txt").read_text())[1]


def parse_version(text):
    return [int(number) for number in text.split(".")]


def switch_notice(announced):
    """ON while the program has the announced version, else OFF: a later version would otherwise tell all players to update,
    or even lock them out, before they can get it."""
    version = program_version()
    is_version = re.fullmatch(r"[0-9]+(\.[0-9]+)+", announced)
    if announced != "none" and not (is_version and parse_version(announced) <= parse_version(version)):
        raise ValueError(f"{announced} should be none or a version up to {version}, the one in CMakeLists.txt")
    return "ON" if announced == version else "OFF"


def read_plain_tables():
    """The tables that are copied as they are written: {name: (columns, rows)}. The keyword that begins a table says what
    each of its lines holds: a row (`list`), one value of a row (`sheet`) or several jobs of the resort (`work`)."""
    tables = {}
    for path in ("boosters.txt", "gifts.txt", "shop.txt", "resort.txt", "awards.txt", "app.txt"):
        limits = read_limits(path)
        for line in read_lines(path):
            words = shlex.split(line.partition("|")[0], comments=True)
            if not words:
                continue
            if words[0] in ("sheet", "list", "work"):
                shape, name, key = words[:3]
                other_columns = line.partition("|")[2].split()
                columns, rows = tables.setdefault(name, ([key, *other_columns], []))
                if shape == "sheet":
                    row_name = " ".join(words[1:])
                    limits.start_row(row_name, location)
                    rows.append([words[3]])
            elif shape == "sheet":
                cell = line.partition("|")[2].partition(" #")[0].strip()
                limits.check(row_name, words[0], cell)
                position, row = int(words[0]), rows[-1]
                row += [0] * (position + 1 - len(row))
                row[position] = cell.replace("{version}", program_version())
                if (row_name, position) == ("Version ID 1", 5):
                    row[position] = switch_notice(cell)
            else:
                new_rows = [words]
                if shape == "work":
                    phase, jobs, *other_cells = words
                    new_rows = [[job, phase, "0", *other_cells] for job in parse_numbers(jobs)]
                for row in new_rows:
                    if len(row) != len(columns):
                        raise ValueError(f"{len(row)} cells instead of {len(columns)}: {' '.join(columns)}")
                    limits.check_row(f"{name} {key} {row[0]}", row[1:], location)
                rows += new_rows
        refuse_missing_rows(limits)
    for columns, rows in tables.values():                      # fills up short rows, and names the columns without a name
        width = max([len(columns), *map(len, rows)])
        columns += [f"c{n}" for n in range(len(columns), width)]
        for row in rows:
            row += [0] * (width - len(row))
    return tables


def make_tables(kitchens, upgrades, levels):
    """Every table of the configuration database: {name: (columns, rows)}. The game ignores the columns c7 and
    c10 of the GamePlay tables."""
    tables = {}
    for kitchen in kitchens.values():
        for star in STARS:
            star_levels = [levels[kitchen.id, star, n] for n in range(kitchen.first, kitchen.last + 1)]
            tables[f"GamePlay{kitchen.id}{star}"] = (
                "Level mode goal rule length target patience c7 gems booster c10 combo share".split(),
                [[l.number, int(l.is_timed), l.goal, l.rule, l.length, l.target, l.patience, 0, l.gems, l.booster, 0,
                  l.combo_seconds, l.patience_divisor] for l in star_levels])
            tables[f"Cus_Order{kitchen.id}{star}"] = (
                "ID_Level guest dish1 dish2 dish3 seat".split(),
                [[l.number, guest, *(order + [0, 0])[:3], seat] for l in star_levels
                 for guest, (order, seat) in enumerate(zip(l.orders, l.seats), 1)])
        tables[f"Upgrade_{kitchen.id}"] = (
            "IdProduct Rank value coins level name gems advice burns places".split(),
            [[item.id, n + 1, item.value[n], item.coins[n], item.unlock_level, item.name, item.gems[n],
              item.recommended_positions[n], item.burn_seconds[n], item.capacity[n]]
             for item in upgrades[kitchen.id].values() for n in range(3)])
    for world in sorted({kitchen.world for kitchen in kitchens.values()}):
        world_levels = [(k.id, n) for k in kitchens.values() if k.world == world for n in range(k.first, k.last + 1)]
        tables[f"TimeInitCus{world}"] = (
            "LEVELS star1 star2 star3".split(),
            [[n, *(levels[k, star, n].interval for star in STARS)] for k, n in world_levels])
        tables[f"ControllKey_{world}"] = ("Level key card".split(),   # levels outside the worlds give neither
                                          [[n, key_star(n), card_star(n)] for _, n in world_levels if world])
    tables["FOOD"] = (["IDRestaurant", *(f"food{n}" for n in range(1, 12))],
                      [[k.id, *([level for level, _ in k.foods] + [0] * 11)[:11]] for k in kitchens.values()])
    return {**tables, **read_plain_tables()}
