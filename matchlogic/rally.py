# Two players and a shuttle. A stroke is settled before it is seen, so that the swing can end at the shuttle.
import _random
from court import HALF_WIDTH, NET_HEIGHT
from player import (Player, STEP, STRINGS, SPEED, CLEAR, DROP, SMASH,
                    READY, SERVING, CLEARING, DROPPING, SMASHING, LUNGING, CHEERING, RESTING)

OVERHEAD = {CLEAR: CLEARING, DROP: DROPPING, SMASH: SMASHING}
SHOT_OF = {DROPPING: DROP, SMASHING: SMASH}     # all other strokes give a clear

DEPTHS = {1: 5.6, 2: 2.3, 3: 3.6}      # how far behind the net a flight lands at least, by its landing id

# How often the guest is too weak for the net
MISHITS = {SERVING: 0, CLEARING: .1, DROPPING: .15, SMASHING: .15, LUNGING: .4}

REACH = .3              # what a player gains by stretching
LONGEST_SWING, SHORTEST_SWING = 20, 6       # steps, as all times here
LYING, REST, SERVE, TOSS = 35, 85, 35, 12


class Rally:
    def __init__(self, seed):
        self.chance = _random.Random(seed).random
        self.own, self.guest = Player(-1), Player(1)
        self.flights = {}               # by shot: seconds, how far its middle lies above the straight way, landing id
        self.points = [0, 0]
        self.now = self.wait = 0        # steps that are over, and milliseconds that are still to come
        self.server = self.holder = self.own
        self.striker = None
        self.shuttle = [0, 1, -4]
        self.path = []                  # where the shuttle will be, step by step
        self.netted = False
        self.rested = LYING

    def step(self):
        """Tells whether a racket has met the shuttle."""
        self.now += 1
        if self.path:
            self.shuttle = self.path.pop(0)
            if not self.path:
                self.score()
        elif self.flights and not self.is_over():
            self.prepare()

        struck = False
        for player in self.own, self.guest:
            player.go_on(self.now, self.meet(player))
            if player.pose in STRINGS and player.contact == self.now:
                self.strike(player)
                struck = True
            elif self.is_over() and player.pose == READY:
                player.pose = CHEERING if player == self.server else RESTING
        return struck

    def prepare(self):
        """The shuttle lies for a moment, goes to the one who serves, and falls from his hand."""
        player = self.server
        self.rested += 1
        if self.rested == LYING:
            self.holder = player
        if self.rested >= REST and player.pose == READY:
            player.swing(SERVING, self.now + SERVE, (player.x, player.z))
        if player.pose == SERVING and player.contact - self.now <= TOSS:
            part = 1 - (player.contact - self.now) / TOSS
            self.holder, self.shuttle = None, player.strings()
            self.shuttle[1] += .45 * (1 - part * part)
        elif self.holder:
            self.shuttle = [player.x, 1, player.z]

    def meet(self, player):
        """Where the player has to be. He swings once the shuttle is near: above his head if he gets there, else with a lunge."""
        if not self.path or self.netted or player == self.striker or player.pose != READY:
            return 0, player.side * 4

        for pose in OVERHEAD.get(player.shot, CLEARING), CLEARING, LUNGING:
            steps = self.steps_until(player, STRINGS[pose][1])
            if steps < SHORTEST_SWING:
                continue
            stand = player.stand_for(pose, self.path[steps - 1])
            if player.way_to(stand) > REACH + SPEED * STEP * steps:
                continue
            if steps <= LONGEST_SWING:
                player.swing(pose, self.now + steps, stand)
            return stand
        return player.stand_for(LUNGING, self.path[-1])

    def steps_until(self, player, height):
        """Until the shuttle sinks through this height above his feet, on his side; 0 if it does not."""
        above = False
        for steps, (_, y, z) in enumerate(self.path, 1):
            over = y > height + player.height(steps + 1)
            if above and not over:
                return steps if z * player.side > .3 else 0
            above = over
        return 0

    def strike(self, player):
        shot = SHOT_OF.get(player.pose, CLEAR)
        seconds, rise, landing = self.flights[shot]
        if shot == SMASH and player.y:
            seconds *= .8
        start = self.shuttle = player.strings()
        end = [(self.chance() * 2 - 1) * (HALF_WIDTH - .2), .04, -player.side * (DEPTHS[landing] + self.chance() * .8)]
        if player == self.guest and self.chance() < MISHITS[player.pose]:
            end[2], rise = -player.side * .6, .5
        self.striker, self.netted, player.shot = player, False, None
        self.fly(start, end, rise, round(seconds / STEP))

        if player == self.own:
            wish = self.chance()
            self.guest.ask(SMASH if wish < .2 else DROP if wish < .45 else CLEAR)

    def fly(self, start, end, rise, steps):
        self.path = []
        before = start
        for step in range(1, steps + 1):
            part = step / steps
            place = [a + (b - a) * part for a, b in zip(start, end)]
            place[1] += 4 * rise * part * (1 - part)
            if place[2] * before[2] <= 0 and place[1] < NET_HEIGHT:
                self.netted = True
                self.path += [[place[0], .04 + place[1] * (1 - (i / 25) ** 2), self.striker.side * .1] for i in range(26)]
                return
            self.path.append(place)
            before = place

    def score(self):
        own_wins = (self.striker == self.own) != self.netted
        self.points[0 if own_wins else 1] += 1
        self.server = self.own if own_wins else self.guest
        self.rested = 0

    def is_over(self):
        """At 21 and two ahead, or at 30."""
        most, least = max(self.points), min(self.points)
        return most >= 21 and most - least >= 2 or most == 30
