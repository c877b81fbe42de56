# Two players and a shuttle. Metres, seconds; the own player's side has z below 0.
import _random
from court import HALF_LENGTH, HALF_WIDTH, NET_HEIGHT, is_in

CLEAR, DROP, SMASH, JUMP = 0, 1, 2, 3
READY, LUNGE, OVERHEAD, SMASHING = 0, 1, 2, 3

# How deep a shot lands, how long it flies and how far its middle lies above the straight way
SHOTS = {CLEAR: (5.6, 1.5, 3.2), DROP: (2.3, 1.0, 1.0), SMASH: (3.6, .45, .5)}

STEP = .02
REACH = 0.8             # sideways, with the racket
ARM = 2.5               # upwards
SPEED = 2.0
JUMP_SECONDS, JUMP_HEIGHT = .6, .6
ASKED_SECONDS = .6      # a shot that was asked for too early still counts for so long
REST_SECONDS = 1.2      # between a point and the next serve


class Player:
    def __init__(self, side):
        self.side = side
        self.x, self.y, self.z = 0, 0, side * 4
        self.way = 0, 0         # where the stick points; without it the player follows the shuttle
        self.shot, self.asked = None, 0
        self.jump = self.posing = 0
        self.pose = READY

    def ask(self, shot):
        if shot == JUMP:
            self.jump = self.jump or JUMP_SECONDS
        elif shot in SHOTS:
            self.shot, self.asked = shot, ASKED_SECONDS
        else:
            raise ValueError('There is no shot %d' % shot)

    def go_on(self, x, z):
        """Runs where the stick points, or else towards this place."""
        if self.way == (0, 0):
            dx, dz = x - self.x, z - self.z
            far = (dx * dx + dz * dz) ** .5
            pace = min(1, SPEED * STEP / far) if far else 0
            self.x, self.z = self.x + dx * pace, self.z + dz * pace
        else:
            self.x += self.way[0] * SPEED * STEP
            self.z += self.way[1] * SPEED * STEP
        self.x = max(-HALF_WIDTH, min(HALF_WIDTH, self.x))
        self.z = self.side * max(.6, min(HALF_LENGTH + .4, self.z * self.side))

        self.jump = max(0, self.jump - STEP)
        part = self.jump / JUMP_SECONDS
        self.y = JUMP_HEIGHT * 4 * part * (1 - part)
        self.asked -= STEP
        if self.asked < 0:
            self.shot = None
        self.posing -= STEP
        if self.posing < 0:
            self.pose = READY

    def reaches(self, shuttle):
        dx, dz = shuttle[0] - self.x, shuttle[2] - self.z
        return dx * dx + dz * dz < REACH * REACH and shuttle[1] < ARM + self.y

    def swing(self, shot, height):
        self.pose = SMASHING if shot == SMASH else OVERHEAD if height > 1.5 else LUNGE
        self.posing, self.shot = .35, None


class Rally:
    def __init__(self, seed):
        self.chance = _random.Random(seed).random
        self.own, self.guest = Player(-1), Player(1)
        self.points = [0, 0]
        self.time = self.wait = 0       # milliseconds that are over, and that are still to come
        self.left = 0
        self.server = self.own
        self.prepare()

    def prepare(self):
        """The shuttle goes to the one who serves."""
        self.rest = REST_SECONDS
        self.flight = None

    def go_on(self):
        self.left += self.wait / 1000
        self.time += self.wait
        self.wait = 0
        while self.left >= STEP:
            self.left -= STEP
            self.step()

    def step(self):
        if self.flight:
            self.fly()
        else:
            self.rest -= STEP
            self.hold()
        for player in self.own, self.guest:
            player.go_on(*self.place_for(player))

    def hold(self):
        player = self.server
        self.shuttle = [player.x + .3, 1.1, player.z - player.side * .4]
        if self.rest < 0:
            if self.is_over():
                self.points = [0, 0]
            self.strike(player, CLEAR)

    def is_over(self):
        """At 21 and two ahead, or at 30."""
        most, least = max(self.points), min(self.points)
        return most >= 21 and most - least >= 2 or most == 30

    def place_for(self, player):
        """Under the shuttle if it comes, else the middle."""
        if self.flight and self.striker != player:
            return self.end[0], self.end[2] - player.side * .5
        return 0, player.side * 4

    def strike(self, player, shot):
        depth, seconds, self.rise = SHOTS[shot]
        if shot == SMASH and player.y:
            seconds *= .8
        self.striker, self.flight, self.age = player, seconds, 0
        self.start = self.shuttle
        side = self.chance() * 2 - 1
        self.end = [side * (HALF_WIDTH - .2), 0, -player.side * (depth + self.chance() * .8)]
        player.swing(shot, self.shuttle[1])

    def fly(self):
        self.age += STEP
        part = self.age / self.flight
        self.shuttle = [a + (b - a) * part for a, b in zip(self.start, self.end)]
        self.shuttle[1] += 4 * self.rise * part * (1 - part)
        receiver = self.guest if self.striker == self.own else self.own
        if part >= 1:
            self.score(self.striker if is_in(self.end[0], self.end[2]) else receiver)
        elif self.shuttle[2] * receiver.side > .3 and receiver.reaches(self.shuttle):
            self.answer(receiver)

    def answer(self, player):
        """A shot that was asked for comes at once, a plain one as late as can be."""
        if player.shot is not None:
            self.strike(player, player.shot)
        elif self.shuttle[1] < 1:
            self.strike(player, CLEAR)
        elif player == self.guest and self.chance() < .15:
            self.strike(player, SMASH if self.shuttle[1] > NET_HEIGHT else DROP)

    def score(self, winner):
        self.points[0 if winner == self.own else 1] += 1
        self.server = winner
        self.prepare()
