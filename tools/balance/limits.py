"""Compares the numbers in content/balance with limits.txt there, which explains its format.

Rows have names such as "Shop ID 4": row 4 of the table Shop, whose key column is ID.
"""
from difflib import get_close_matches


def parse_numbers(text):
    """The numbers in a text such as 1-4,9, as texts. Other texts, such as *, stand for themselves."""
    for part in text.split(","):
        first, _, last = part.partition("-")
        yield from map(str, range(int(first), int(last) + 1)) if last else [first]


def parse_count(text):
    """Unlike int(), it refuses -5 and 1_000."""
    if not text.isdecimal():
        raise ValueError(f"{text or 'an empty value'} should be a whole number, written only with digits")
    return int(text)


def parse_value(text, kind, allowed):
    """`allowed` holds the smallest and the largest number or the words to choose from. If it is empty, any text is fine."""
    if allowed and not allowed[0].isalpha():
        smallest, largest = allowed
        number = float(text) if "." in smallest else parse_count(text.removesuffix(".0"))
        if not float(smallest) <= number <= float(largest):
            raise ValueError(f"{text} is not between {smallest} and {largest}. If you do mean it, change the limits of "
                             f"{kind} in limits.txt")
        return number
    if not text or allowed and text not in allowed:
        raise ValueError(f"{text or 'an empty value'} should be {' or '.join(allowed) or 'a text'}")
    return text


class Limits:
    """Checks the values of a file while they are read."""

    def __init__(self, lines, file):
        self.kinds, self.rows = {}, {}                         # rows: for each row, the kinds of its values by position
        self.file, described_file = file, ""
        for first, second, *rest in lines:
            if first == "kind":
                self.kinds[second] = second, rest
            elif first == "file":
                described_file = second
            elif described_file == file:
                numbers, *fields = rest
                for number in parse_numbers(numbers):
                    self.rows[f"{first} {second} {number}"] = {
                        position: self.kinds[kind] for positions, kind in zip(fields[::2], fields[1::2], strict=True)
                        for position in parse_numbers(positions)}
        self.unread = {row: list(kinds) for row, kinds in self.rows.items() if not row.endswith("*")}
        self.locations = {}                                    # the file and line where each row begins

    def parse(self, text, kind):
        return parse_value(text, *self.kinds[kind])

    def start_row(self, row, location):
        if row in self.locations:
            raise ValueError(f"{row} is there twice. The first one is in {self.locations[row]}")
        any_row = row.rpartition(" ")[0] + " *"
        if any_row in self.rows:
            self.rows[row] = self.rows[any_row]
            self.unread[row] = list(self.rows[row])
        if row not in self.rows:
            hint = "".join(f". Do you mean {similar_row}?" for similar_row in get_close_matches(row, self.rows, 1))
            raise ValueError(f"limits.txt has no {row}{hint}")
        self.locations[row] = location

    def check(self, row, position, text):
        if position not in self.rows[row]:
            raise ValueError(f"{row} has no position {position}, see limits.txt")
        if position not in self.unread[row]:
            raise ValueError(f"{row} has position {position} twice")
        self.unread[row].remove(position)
        parse_value(text, *self.rows[row][position])

    def check_row(self, row, cells, location):
        self.start_row(row, location)
        for position, cell in enumerate(cells, 1):
            self.check(row, str(position), cell)

    def find_missing(self):
        """Yields the location and a description of each row that is missing or incomplete."""
        for row, positions in self.unread.items():
            if row not in self.locations:
                table = row.split()[0]
                neighbours = [place for other, place in self.locations.items() if other.split()[0] == table]
                yield (neighbours or [f"content/balance/{self.file}"])[-1], f"{row} is missing"
            elif positions:
                yield self.locations[row], f"position {positions[0]} of {row} is missing"
