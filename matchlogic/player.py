# One of the two on the court. Metres, and steps of the rally's time; the own player's side has z below 0.
from court import HALF_LENGTH, HALF_WIDTH

STEP = .02              # seconds

CLEAR, DROP, SMASH, JUMP = 0, 1, 2, 3
READY, SERVING, CLEARING, DROPPING, SMASHING, LUNGING, CHEERING, RESTING = range(8)

# Where the strings meet the shuttle in the clip of each stroke: to the player's right, above the ground, before him
STRINGS = {
    SERVING: (.48, .59, .85),
    CLEARING: (.16, 2.43, -.01),
    DROPPING: (.15, 2.31, .32),
    SMASHING: (.15, 2.84, .53),
    LUNGING: (.52, .88, 1.42),
}

SPEED = 2.4
JUMP_STEPS, JUMP_HEIGHT = 30, .6
ASKED_STEPS = 75        # a shot that was asked for too early still counts for so long
RECOVERY_STEPS = 22


class Player:
    def __init__(self, side):
        self.side = side
        self.x, self.y, self.z = 0, 0, side * 4
        self.way = 0, 0         # where the stick points; without it the player follows the shuttle
        self.shot, self.asked = None, 0
        self.jump = 0
        self.pose = READY
        self.contact = 0        # the step in which his stroke meets the shuttle
        self.stand = None       # where he has to be then

    def ask(self, shot):
        if shot in (CLEAR, DROP, SMASH):
            self.shot, self.asked = shot, ASKED_STEPS
        elif shot != JUMP:
            raise ValueError('There is no shot %d' % shot)
        elif self.pose == READY and not self.jump:
            self.jump = JUMP_STEPS

    def height(self, steps=0):
        """Of his feet, so many steps from now."""
        part = max(0, self.jump - steps) / JUMP_STEPS
        return JUMP_HEIGHT * 4 * part * (1 - part)

    def strings(self):
        right, up, ahead = STRINGS[self.pose]
        return [self.x - self.side * right, self.y + up, self.z - self.side * ahead]

    def stand_for(self, pose, shuttle):
        right, _, ahead = STRINGS[pose]
        return shuttle[0] + self.side * right, shuttle[2] + self.side * ahead

    def way_to(self, place):
        return ((place[0] - self.x) ** 2 + (place[1] - self.z) ** 2) ** .5

    def swing(self, pose, contact, stand):
        self.pose, self.contact, self.stand = pose, contact, stand

    def go_on(self, now, place):
        """A stroke takes him where it needs him. Else he runs where the stick points, or towards the place."""
        self.y = self.height(1)
        self.jump = max(0, self.jump - 1)
        self.asked -= 1
        if self.asked < 0:
            self.shot = None

        if self.pose == READY:
            self.run(place)
        elif self.pose in STRINGS and now <= self.contact:
            self.approach(self.stand, 1 / (self.contact - now + 1))
        elif self.pose in STRINGS and now > self.contact + RECOVERY_STEPS:
            self.pose = READY

    def run(self, place):
        if self.way == (0, 0):
            far = self.way_to(place)
            self.approach(place, min(1, SPEED * STEP / far) if far else 0)
        else:
            self.x += self.way[0] * SPEED * STEP
            self.z += self.way[1] * SPEED * STEP
        self.x = max(-HALF_WIDTH - .6, min(HALF_WIDTH + .6, self.x))
        self.z = self.side * max(.6, min(HALF_LENGTH + .8, self.z * self.side))

    def approach(self, place, part):
        self.x += (place[0] - self.x) * part
        self.z += (place[1] - self.z) * part
