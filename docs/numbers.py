#!/usr/bin/env python3
"""Holds what Quarnelo computes against formulas and published values.

    docs/numbers.py              fails when a number is off, or when the tables of numbers.md are not those of today
    docs/numbers.py --write      puts the tables into numbers.md
    docs/numbers.py PROGRAM      asks another program than build/release/quarnelo

Each case types commands into the program and reads the tables that it prints. What they should show is computed here,
by the formulas that numbers.md names: with fine steps where something is summed, and without any code of the program.
"""

import re
import subprocess
import sys
import tempfile
from math import cos, e, erf, exp, gamma, log, log10, pi, radians, sin, sqrt
from pathlib import Path

HERE = Path(__file__).resolve().parent
GRAVITY = 9.81  # m/s2
DENSITY = 1025  # kg/m3
YEAR = 3.1536e7  # s

# ---- The program -----------------------------------------------------------------------------------------------------

program = HERE.parent / "build/release/quarnelo"


def typed(commands, files=None):
    """Types the commands. Gives all that is shown, and the rows of the tables in it, as lists of words."""
    with tempfile.TemporaryDirectory() as folder:
        for name, text in (files or {}).items():
            Path(folder, name).write_text(text)
        run = subprocess.run(
            [program, "/INTERFACE=LINE", "/NAME=NUMBERS", "/STATUS=NEW"],
            cwd=folder,
            input=commands + "\nFILE EXIT\n",
            capture_output=True,
            encoding="utf-8",
        )
    if run.returncode != 1:  # which means that all was done
        sys.exit(f"{program} refused a command:\n{commands}\n{run.stderr}")
    shown = run.stdout[run.stdout.index("\n# ") :]  # from the first prompt on
    rows, inTable = [], False
    for line in shown.splitlines():
        if re.fullmatch(r"\s*-{20,}", line):
            inTable = True
        elif not line.strip() or line.startswith("#"):
            inTable = False
        elif inTable:
            rows.append(line.split())
    return shown, rows


# ---- Sums ------------------------------------------------------------------------------------------------------------


def integral(f, a, b, steps=2000):
    """By Simpson's rule."""
    h = (b - a) / steps
    return h / 3 * sum((1 if i in (0, steps) else 4 if i % 2 else 2) * f(a + i * h) for i in range(steps + 1))


def toInfinity(f, a):
    """From a on, over the periods instead of the frequencies."""
    return integral(lambda u: f(1 / u) / u**2, 1e-6, 1 / a)


def moment(n, sea, response=lambda w: 1, met=lambda w: w):
    """Of the response to a sea over all frequencies, with those at which a ship meets the waves."""

    def energy(w):
        return abs(response(w)) ** 2 * sea(w) * abs(met(w)) ** n

    return integral(energy, 0.15, 2) + toInfinity(energy, 2)


def significant(sea, response=lambda w: 1):
    return 4 * sqrt(moment(0, sea, response))


def zeroCrossingPeriod(sea, response=lambda w: 1, met=lambda w: w):
    return 2 * pi * sqrt(moment(0, sea, response, met) / moment(2, sea, response, met))


# ---- Wave spectra ----------------------------------------------------------------------------------------------------


def piersonMoskowitz(hs, tz):
    b = (2 * pi / tz) ** 4 / pi
    return lambda w: hs**2 / 4 * b / w**5 * exp(-b / w**4)


def issc(hs, t1):
    b = (2 * pi / t1 / gamma(0.75)) ** 4
    return lambda w: hs**2 / 4 * b / w**5 * exp(-b / w**4)


def peaked(x, enhancement):
    """How much higher a JONSWAP spectrum is than one without its peak."""
    return enhancement ** exp(-((x - 1) ** 2) / 2 / (0.07 if x <= 1 else 0.09) ** 2)


def jonswap(hs, tz, enhancement):
    def form(x):
        return exp(-1.25 / x**4) / x**5 * peaked(x, enhancement)

    m0, m2 = moment(0, form), moment(2, form)
    peak = 2 * pi / tz * sqrt(m0 / m2)
    return lambda w: hs**2 / 16 / m0 / peak * form(w / peak)


def ochiHubble(*parts):
    def density(w):
        total = 0
        for hs, tp, shape in parts:
            b = (4 * shape + 1) / 4 * (2 * pi / tp) ** 4
            total += b**shape / gamma(shape) * hs**2 / 4 / w ** (4 * shape + 1) * exp(-b / w**4)
        return total

    return density


def torsethaugen(hs, tp):
    """A sea with more swell than waves of the wind: longer than the fully developed one."""
    developed = 6.6 * hs ** (1 / 3)
    longer = (tp - developed) / (25 - developed)
    assert longer > 0
    n = 0.5 * sqrt(hs) + 3.2
    share = 0.6 + 0.4 * exp(-((longer / 0.3) ** 2))
    enhancement = 35 * (1 + 3.5 * exp(-hs)) * (2 * pi * hs / GRAVITY / developed**2) ** (6 / 7) * (1 + 6 * longer)
    windHs = sqrt(1 - share**2) * hs
    m = 4 * (1 - 0.7 * exp(-hs / 3))
    g0 = m * (n / m) ** ((n - 1) / m) / gamma((n - 1) / m)
    windTp = (16 * 0.08 * (1 - exp(-hs / 3)) * 0.4**n / g0 / windHs**2) ** (-1 / (n - 1))

    def part(hs, tp, m, enhancement):
        def form(x):
            return x**-n * exp(-n / m * x**-m) * peaked(x, enhancement)

        peak = 2 * pi / tp
        m0 = moment(0, form)
        return lambda w: hs**2 / 16 / m0 / peak * form(w / peak)

    swell, wind = part(share * hs, tp, 4, enhancement), part(windHs, windTp, m, 1)
    return lambda w: swell(w) + wind(w)


def generalGamma(hs, tz, l, n):
    b = (2 * pi / tz * sqrt(gamma((l - 1) / n) / gamma((l - 3) / n))) ** n
    a = hs**2 / 16 * n * b ** ((l - 1) / n) / gamma((l - 1) / n)
    return lambda w: a * w**-l * exp(-b * w**-n)


# ---- A ship that is known by formulas --------------------------------------------------------------------------------
#
# 100 m long, with a draught of 6 m. Amplitudes in waves of 1 m from all around.

FREQUENCIES = [0.2 + 0.04 * i for i in range(46)]  # to 2.0 rad/s
DIRECTIONS = range(0, 360, 15)


def along(w, degrees):
    """Half the phase between her ends."""
    return w**2 / GRAVITY * 50 * cos(radians(degrees))


def draught(w):
    return exp(-6 * w**2 / GRAVITY)


def surge(w, degrees):  # as water at the surface
    return -1j * cos(radians(degrees))


def heave(w, degrees):
    u = along(w, degrees)
    return draught(w) * (sin(u) / u if abs(u) > 1e-3 else 1)


def roll(w, degrees):  # with a resonance at 0.6 rad/s and 5 % of the critical damping
    r = w / 0.6
    return -1j * w**2 / GRAVITY * sin(radians(degrees)) * draught(w) / (1 - r**2 + 0.1j * r)


def pitch(w, degrees):
    u = along(w, degrees)
    return 1j * u / 50 * draught(w) * (3 * (sin(u) - u * cos(u)) / u**3 if abs(u) > 1e-3 else 1)


def ship(speed=0, more=(), metre=1):
    """Her results as a file SHIP.TOB: records of a name and numbers, four on a line. A metre of 3.28: in feet."""
    lines = []

    def add(name, *words):
        words = [len(words) + 1, *words]
        for i in range(0, len(words), 4):
            lines.append(f"{'' if i else name:8}" + "".join(f"{word:16.8E}" for word in words[i : i + 4]))

    add("WGLOBDEF", GRAVITY * metre, DENSITY, 0, 0)
    add("WBODCON", 1, 1, 1, 1, 1, speed)
    add("WBODY", 1, 100 * metre, *[0] * 29)
    waves = [(degrees, w) for degrees in DIRECTIONS for w in FREQUENCIES]
    for i, (degrees, w) in enumerate(waves, 1):
        heading, frequency = DIRECTIONS.index(degrees) + 1, FREQUENCIES.index(w) + 1
        add("WDRESREF", i, 1, 2, 1, heading, radians(degrees), 2, frequency, w)
        turns = roll(w, degrees) / metre, pitch(w, degrees) / metre, 0
        motions = [surge(w, degrees), 0, heave(w, degrees), *turns]
        add("W1MOTION", 1, i, 1, *[part for z in map(complex, motions) for part in (z.real, z.imag)])
    for record in more:
        add(*record)
    add("IEND", 0, 0, 0)
    return {"SHIP.TOB": "\n".join(lines) + "\n"}


READ = "FILE READ TOB ' ' SHIP\n"
GALE = "CREATE WAVE-SPECTRUM GALE '' PIERSON-MOSKOWITZ SINGLE 5 8\n"
gale = piersonMoskowitz(5, 8)

# ---- The cases -------------------------------------------------------------------------------------------------------
#
# Each gives rows: what is compared, what it should be, what the program prints, and from which difference in percent on
# something is wrong.


def waveSpectra():
    cases = [
        ("Pierson-Moskowitz", "PIERSON-MOSKOWITZ SINGLE 5 8", piersonMoskowitz(5, 8)),
        ("JONSWAP", "JONSWAP SINGLE HS-TZ 5 8 3.3 0.07 0.09", jonswap(5, 8, 3.3)),
        ("ISSC", "ISSC SINGLE 5 8", issc(5, 8)),
        ("Torsethaugen", "TORSETHAUGEN SINGLE 3 14", torsethaugen(3, 14)),
        ("Ochi-Hubble", "OCHI-HUBBLE SINGLE 3 14 3 4 8 2", ochiHubble((3, 14, 3), (4, 8, 2))),
    ]
    for name, typing, sea in cases:
        _, rows = typed(
            f"DEFINE FREQUENCY-RANGE 0.2 4.2\nCREATE WAVE-SPECTRUM SEA '' {typing}\n"
            "CREATE RESPONSE-VARIABLE WATER '' USER-SPECIFIED 5000 ( 0 0.2 1 0 0 4.2 1 0 )\n"
            "CREATE RESPONSE-SPECTRUM WATER 0 SEA NONE\nPRINT RESPONSE-SPECTRUM 1\n"
            "PRINT WAVE-SPECTRUM DUMP-SPECTRUM SEA"
        )
        numbers = [float(word) for row in rows[1:] for word in row]
        points = list(zip(numbers[::2], numbers[1::2]))
        assert len(points) == 201
        w, density = max(points, key=lambda point: abs(point[1] - sea(point[0])))
        yield f"{name}: density at {w:.2f} rad/s", sea(w), density, 1
        yield "its height Hs (m)", significant(sea), rows[0][1], 0.5
        if name != "Torsethaugen":  # whose Tz depends on where one stops to count
            yield "its period Tz (s)", zeroCrossingPeriod(sea), rows[0][2], 2


def periods():
    _, rows = typed(
        "CREATE WAVE-SPECTRUM P '' PIERSON-MOSKOWITZ SINGLE 10 8.5\n"
        "CREATE WAVE-SPECTRUM J '' JONSWAP SINGLE HS-TZ 10 9.3 3.3 0.07 0.09\n"
        "CREATE WAVE-STATISTICS SITE '' SCATTER-DIAGRAM PROBABILITY ( 3 8.5 1 )\n"
        "CREATE WAVE-SPECTRUM ISSC '' ISSC ISSC-SCATTER SITE\nPRINT WAVE-SPECTRUM ( P J ISSC1 )"
    )
    peak = [2 * pi / float(row[3]) for row in rows]
    yield "Tp of a Pierson-Moskowitz sea of Tz 8.5 s", 8.5 * (5 * pi / 4) ** 0.25, peak[0], 0.5
    enhancement = 3.3
    tp = 9.3 / (0.6063 + 0.1164 * sqrt(enhancement) - 0.01224 * enhancement)
    yield "Tp of a JONSWAP sea of Tz 9.3 s", tp, peak[1], 0.5
    beta = 0.0624 / (0.230 + 0.0336 * enhancement - 0.185 / (1.9 + enhancement))
    yield "its alpha at Hs 10 m", beta * 10**2 / tp**4 * (2 * pi) ** 4 / GRAVITY**2, rows[1][4], 1
    yield "T1 of an ISSC sea from a class of Tz 8.5 s", 8.5 * pi**0.25 / gamma(0.75), rows[2][2], 0.1


def responses():
    _, rows = typed(
        READ + GALE + "CREATE WAVE-SPECTRUM GAMMA '' GENERAL-GAMMA SINGLE 5 8 6 3\n"
        "CREATE SPECIFIC-POINT TIP '' 60 20 30\n"
        "CREATE RESPONSE-VARIABLE TIP '' COMBINED-MOTION TIP * ACCELERATION ABSOLUTE Z\n"
        "CREATE RESPONSE-SPECTRUM HEAVE 0 GALE NONE\nCREATE RESPONSE-SPECTRUM HEAVE 0 GAMMA NONE\n"
        "CREATE RESPONSE-SPECTRUM TIP 45 GALE NONE\nCREATE RESPONSE-SPECTRUM ROLL 90 GALE NONE\n"
        "PRINT RESPONSE-SPECTRUM *",
        ship(),
    )
    yield "Significant heave (m)", significant(gale, lambda w: heave(w, 0)), rows[0][1], 0.5
    yield "its period (s)", zeroCrossingPeriod(gale, lambda w: heave(w, 0)), rows[0][2], 0.5
    sea = generalGamma(5, 8, 6, 3)
    yield "Heave in a general gamma sea (m)", significant(sea, lambda w: heave(w, 0)), rows[1][1], 0.5

    def tip(w):
        return w**2 * (heave(w, 45) + 20 * roll(w, 45) - 60 * pitch(w, 45))

    yield "Acceleration of a crane's tip (m/s²)", significant(gale, tip), rows[2][1], 2
    yield "Roll with a narrow resonance (rad)", significant(gale, lambda w: roll(w, 90)), rows[3][1], 2


def feet():
    metre = 32.185 / GRAVITY
    _, rows = typed(
        READ + f"CREATE WAVE-SPECTRUM SWELL '' TORSETHAUGEN SINGLE {3 * metre} 14\n"
        "CREATE RESPONSE-SPECTRUM ( HEAVE ROLL ) 90 SWELL NONE\nPRINT RESPONSE-SPECTRUM *",
        ship(metre=metre),
    )
    swell = torsethaugen(3, 14)
    yield "Significant heave (ft)", metre * significant(swell, lambda w: heave(w, 90)), rows[0][1], 2
    yield "Significant roll (rad)", significant(swell, lambda w: roll(w, 90)), rows[1][1], 2


def forwardSpeed():
    _, rows = typed(
        READ + GALE + "CREATE RESPONSE-SPECTRUM HEAVE ( 0 180 ) GALE NONE\nCREATE SPECIFIC-POINT BOW '' -40 0 0\n"
        "CREATE RESPONSE-VARIABLE BOWACC '' COMBINED-MOTION BOW ( HEAVE PITCH ) ACCELERATION ABSOLUTE Z\n"
        "CREATE RESPONSE-VARIABLE BOWREL '' COMBINED-MOTION BOW ( HEAVE PITCH ) DISPLACEMENT RELATIVE Z\n"
        "CREATE RESPONSE-SPECTRUM BOWACC 0 GALE NONE\nCREATE RESPONSE-SPECTRUM BOWREL 0 GALE NONE\n"
        "PRINT RESPONSE-SPECTRUM *",
        ship(speed=8),
    )
    for degrees, name, row in ((0, "from ahead", rows[0]), (180, "from astern", rows[1])):

        def met(w):
            return w + 8 * cos(radians(degrees)) / GRAVITY * w**2

        period = zeroCrossingPeriod(gale, lambda w: heave(w, degrees), met)
        yield f"Heave at 8 m/s, waves {name}: period (s)", period, row[2], 0.5

    def bow(w):
        return heave(w, 0) + 40 * pitch(w, 0)

    def wave(w):
        return e ** (1j * w**2 / GRAVITY * 40)

    acceleration = significant(gale, lambda w: (w + 8 / GRAVITY * w**2) ** 2 * bow(w))
    yield "Acceleration of her bow, waves from ahead (m/s²)", acceleration, rows[2][1], 1
    yield "Her bow against the waves from ahead (m)", significant(gale, lambda w: bow(w) - wave(w)), rows[3][1], 2


def shortCrested():
    _, rows = typed(
        READ + "CREATE WAVE-SPECTRUM STORM '' PIERSON-MOSKOWITZ SINGLE 8 11\n"
        "CREATE WAVE-SPREADING-FUNCTION COS2 '' COSINE-POWER 2\n"
        "CREATE RESPONSE-SPECTRUM SURGE ( 0 90 ) STORM COS2\nCREATE RESPONSE-SPECTRUM HEAVE 0 STORM COS2\n"
        "PRINT RESPONSE-SPECTRUM *",
        ship(),
    )
    yield "Surge in a cos² sea from ahead (m)", 8 * sqrt(3 / 4), rows[0][1], 1
    yield "Surge in a cos² sea from the side (m)", 8 * sqrt(1 / 4), rows[1][1], 1
    storm = piersonMoskowitz(8, 11)
    m0 = integral(
        lambda angle: 2 / pi * cos(angle) ** 2 * moment(0, storm, lambda w: heave(w, angle * 180 / pi)),
        -pi / 2,
        pi / 2,
        36,
    )
    yield "Heave in a cos² sea from ahead (m)", 4 * sqrt(m0), rows[2][1], 1


def shortTermStatistics():
    statistics = "PRINT SHORT-TERM-STATISTICS "
    _, rows = typed(
        READ + GALE + "CREATE RESPONSE-SPECTRUM HEAVE 0 GALE NONE\n"
        f"{statistics} RAYLEIGH SEA-STATE-DURATION 10800 1\n"
        f"{statistics} RAYLEIGH SEA-STATE-DURATION-AND ( 10800 0.01 ) 1\n"
        f"{statistics} RICE RESPONSE-LEVEL 1.5 1\n",
        ship(),
    )
    m0, m2, m4 = (moment(n, gale, lambda w: heave(w, 0)) for n in (0, 2, 4))
    count = 10800 / 2 / pi * sqrt(m2 / m0)
    yield "Most probable largest heave in 3 hours (m)", sqrt(2 * m0 * log(count)), rows[0][3], 0.5
    yield "Heave exceeded in 1 % of all such storms (m)", sqrt(-2 * m0 * log(1 - 0.99 ** (1 / count))), rows[1][3], 0.5
    narrow = m2 / sqrt(m0 * m4)
    wide = sqrt(1 - narrow**2)

    def density(x):  # of the maxima, in standard deviations
        slow = wide / sqrt(2 * pi) * exp(-(x**2) / 2 / wide**2)
        return slow + narrow * x * exp(-(x**2) / 2) * (1 + erf(narrow / wide * x / sqrt(2))) / 2

    yield "Share of maxima above 1.5 m, by Rice", integral(density, 1.5 / sqrt(m0), 12), rows[2][3], 1


# A year of sea states from ahead: Hs, Tz, how often.
SITE = [(1.5, 6.5, 500), (2.5, 7.5, 260), (4.5, 8.5, 150), (6.5, 9.5, 40), (8.5, 10.5, 8), (10.5, 12.5, 2)]
YEAR_AT_SITE = (
    READ + "CREATE WAVE-STATISTICS SITE '' SCATTER-DIAGRAM OCCURENCE ("
    + "".join(f" {hs} {tz} {count}" for hs, tz, count in SITE)
    + " )\nASSIGN WAVE-STATISTICS 0 SITE\nASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n"
)


def heaveAtSite():
    """For each sea state its share of the time, the maxima of her heave per second, and its standard deviation."""
    for hs, tz, count in SITE:
        sea = piersonMoskowitz(hs, tz)
        period = zeroCrossingPeriod(sea, lambda w: heave(w, 0))
        yield count / sum(n for _, _, n in SITE), 1 / period, significant(sea, lambda w: heave(w, 0)) / 4


def longTermLevels():
    show = "PRINT LONG-TERM-RESPONSE RESPONSE-VARIABLE HEAVE\n"
    _, rows = typed(
        YEAR_AT_SITE + "CREATE LONG-TERM-RESPONSE NO-WEIBULL-FIT HEAVE 0\n" + show
        + "CHANGE LONG-TERM-RESPONSE RESPONSE-VARIABLE HEAVE 0\n" + show,
        ship(),
    )
    # Of three tables each, with two rows: the parameters, by probability, by return period.
    summed, fitted = rows[:6], rows[6:]
    seas = list(heaveAtSite())
    maxima = sum(share * rate for share, rate, _ in seas)

    def level(exceeded):
        """Which so many maxima per second exceed."""
        low, high = 0, 100
        for _ in range(60):
            x = (low + high) / 2
            rarer = sum(share * rate * exp(-(x**2) / 2 / s**2) for share, rate, s in seas) < exceeded
            low, high = (low, x) if rarer else (x, high)
        return low

    yield "Heave of 1 year, summed (m)", level(1 / YEAR), summed[4][1], 0.5
    yield "Heave of 100 years, summed (m)", level(0.01 / YEAR), summed[4][5], 0.5
    yield "Heave of 100 years, fitted (m)", level(0.01 / YEAR), fitted[4][5], 10
    yield "Heave exceeded by 1 % of all maxima, summed (m)", level(0.01 * maxima), summed[2][1], 0.5
    yield "Heave exceeded by 1 % of all maxima, fitted (m)", level(0.01 * maxima), fitted[2][1], 60


def fatigue():
    _, rows = typed(
        YEAR_AT_SITE + GALE + "CREATE RESPONSE-VARIABLE STRESS '' GENERAL-COMBINATION ( HEAVE 2E7 )\n"
        "CREATE RESPONSE-SPECTRUM STRESS 0 GALE NONE\nPRINT SHORT-TERM-FATIGUE 10800 1 KAL2010_D-AIR\n"
        "CREATE LONG-TERM-FATIGUE STRESS 0 KAL2010_D-AIR\nPRINT LONG-TERM-FATIGUE STRESS 6.3072E8 SUMMARY\n",
        ship(),
    )

    def perSecond(rate, deviation):
        """Of stress ranges in MPa, each twice an amplitude of the heave."""

        def each(x):
            stress = log10(2 * 20 * deviation * x)
            endured = 10 ** max(12.164 - 3 * stress, 15.606 - 5 * stress)
            return x * exp(-(x**2) / 2) / endured

        return rate * integral(each, 1e-6, 12)

    period = zeroCrossingPeriod(gale, lambda w: heave(w, 0))
    threeHours = 10800 * perSecond(1 / period, significant(gale, lambda w: heave(w, 0)) / 4)
    yield "Damage of 3 hours (millionths)", 1e6 * threeHours, 1e6 * float(rows[0][4]), 1
    lifetime = 20 * YEAR * sum(share * perSecond(rate, deviation) for share, rate, deviation in heaveAtSite())
    yield "Damage of 20 years", lifetime, rows[1][4], 1

    shown, _ = typed("PRINT SN-CURVE ( ABS-F-A KAL2010_D-AIR )")
    classF, classD = (float(logA) for logA in re.findall(r"First +(?:\S+ +){3}(\S+)", shown))
    yield "Class F: cycles of 100 MPa (thousands)", 0.63e12 / 100**3 / 1000, 10 ** (classF - 8 * 3) / 1000, 1
    yield "Class D: range for 2 million cycles (MPa)", 90, 10 ** ((classD - log10(2e6)) / 3 - 6), 1


def workability():
    _, rows = typed(YEAR_AT_SITE + "CREATE WORKABILITY LIFTS '' ( HEAVE 2 ) 0\nPRINT WORKABILITY LIFTS", ship())
    share = sum(share for share, _, deviation in heaveAtSite() if 4 * deviation <= 2)
    yield "Heave of 2 m or less (% of the time)", 100 * share, rows[1][2], 0.1


def waveLength():
    _, rows = typed(
        "CREATE RESPONSE-VARIABLE SHALLOW '' USER-SPECIFIED 20 ( 0 0.55515 1 0 0 1 1 0 )\n"
        "SET PRINT PAGE-ORIENTATION LANDSCAPE\nPRINT RESPONSE-VARIABLE SHALLOW 0"
    )
    yield "Wave of 11.32 s in 20 m of water: length (m)", 20 / 0.1410, rows[0][9], 0.5


def meanDrift():
    coefficient = DENSITY * GRAVITY / 2 * 40  # N for waves of 1 m
    waves = range(1, len(DIRECTIONS) * len(FREQUENCIES) + 1)
    _, rows = typed(
        READ + "CREATE WAVE-SPECTRUM S1 '' PIERSON-MOSKOWITZ SINGLE 4 10\n"
        "CREATE SHORT-TERM-RESPONSE HDRFT1 0 S 1 1 NONE\nPRINT SHORT-TERM-RESPONSE 1",
        ship(more=[("W2HDRIFT", 1, wave, coefficient, 0, 0) for wave in waves]),
    )
    yield "Mean force on a wall of 40 m (kN)", DENSITY * GRAVITY * 40 * 4**2 / 16 / 1000, float(rows[0][1]) / 1000, 1


def secondOrder():
    more = []
    for first in FREQUENCIES:
        for second in FREQUENCIES:
            number = len(DIRECTIONS) * len(FREQUENCIES) + len(more) + 1
            more.append(("WDRESREF", number, 2, 2, 1, 1, 0, 2, 0, 2, 1, first, 2, second))
            more += [(group, 1, number, 1, *[0.5, 0] * 6) for group in ("W2MOTSUM", "W2MOTDIF")]
    shown, rows = typed(
        READ + "CREATE WAVE-SPECTRUM SEA '' PIERSON-MOSKOWITZ SINGLE 4 10\n"
        "PRINT SECOND-ORDER-STATISTICS ALL SECOND-ORDER-ONLY MOTION-3 SEA NONE 0 ( 0.5 )",
        ship(more=more),
    )
    mean, deviation, skewness, kurtosis = re.findall(
        r"(?:Mean value|Standard deviation|Skewness|Kurtosis) *: (\S+)", shown
    )
    yield "Mean (m²)", 1, mean, 1
    yield "Standard deviation (m²)", sqrt(2), deviation, 1
    yield "Skewness", sqrt(8), skewness, 0.1
    yield "Kurtosis", 15, kurtosis, 0.1
    extremes = 2 * 21600 / 10  # crests and troughs in 6 hours
    yield "Largest in 6 hours, median (m²)", 2 * log(extremes / log(2)), rows[0][2], 40


# ---- The tables of numbers.md ----------------------------------------------------------------------------------------

CASES = {
    "Wave spectra": waveSpectra,
    "Periods of a sea": periods,
    "Waves in shallow water": waveLength,
    "Responses to a sea": responses,
    "Ships in feet": feet,
    "Ships at speed": forwardSpeed,
    "Short-crested seas": shortCrested,
    "The largest response in a storm": shortTermStatistics,
    "A hundred years": longTermLevels,
    "Fatigue": fatigue,
    "Workability": workability,
    "Mean drift forces": meanDrift,
    "Second-order statistics": secondOrder,
}


def compare(case):
    """The table of a case, and its rows that are off."""
    lines = ["| Quantity | Should be | Quarnelo | Difference | Worry from |", "|---|---:|---:|---:|---:|"]
    off = []
    for what, expected, found, worry in case():
        percent = 100 * (float(found) / expected - 1)
        shown = f"{percent:+.1f} %" if abs(percent) >= 0.05 else "0.0 %"
        lines.append(f"| {what} | {expected:#.4g} | {float(found):#.4g} | {shown} | {worry} % |")
        if not abs(percent) < worry:
            off.append(lines[-1])
    return "\n".join(lines) + "\n", off


def main(arguments):
    global program
    write = "--write" in arguments
    for argument in arguments:
        if argument != "--write":
            program = Path(argument).resolve()
    if not program.is_file():
        sys.exit(f"There is no program {program}. ./run builds it.")
    path = HERE / "numbers.md"
    before = after = path.read_text(encoding="utf-8")
    allOff = []
    for heading, case in CASES.items():
        table, off = compare(case)
        print(f"{heading}\n\n{table}")
        allOff += off
        # The only table below its heading.
        after, places = re.subn(rf"(\n## {heading}\n(?:[^|#\n].*\n|\n)*)(?:\|.*\n)+", lambda m: m[1] + table, after)
        assert places == 1, f"{path} has no table below '{heading}'"
    if allOff:
        sys.exit("Off by more than they may be:\n" + "\n".join(allOff))
    if write:
        path.write_text(after, encoding="utf-8")
    elif after != before:
        sys.exit(f"{path} shows other numbers. When these are right: docs/numbers.py --write")


if __name__ == "__main__":
    main(sys.argv[1:])
