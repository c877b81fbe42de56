# What the client calls; "host" is its way back. Numbers in messages are little-endian; module/match has their other end.
#
# From the client   command, number, data
# From the server   nothing yet
# To the client     MOVED  milliseconds, shuttle x y z, then of both players, the own one first:
#                          x y z, pose, milliseconds of the stroke's contact, whether he holds the shuttle
#                   SCORE  points of both, whether the own player serves, the net ended the rally, the match is over;
#                          to the game server only the points
import _struct
import host
from player import STEP
from rally import Rally

# The number, and the data
TIME = 1        # milliseconds
MOVE = 2        # none; x and z
STRIKE = 3      # the shot
FLIGHT = 4      # the shot; its seconds, rise and landing id. Nobody serves before they have come.

STEP_MS = round(STEP * 1000)
MOVED, SCORE = 1, 2

INFO, WARNING = 2, 3

rally = Rally(0)


def game_init(hero, data, mode):
    """The data is the number that chance starts from, or nothing."""
    global rally
    rally = Rally(int.from_bytes(data, 'little'))
    host.log(INFO, 'A match begins, hero %d' % hero)
    send_score()


def c2l(command, number, data):
    if command == TIME:
        rally.wait += number
    elif command == MOVE:
        rally.own.way = _struct.unpack('<ff', data)
    elif command == STRIKE:
        rally.own.ask(number)
    elif command == FLIGHT:
        rally.flights[number] = _struct.unpack('<ffi', data)
    else:
        raise ValueError('There is no command %d' % command)


def s2l(data):
    host.log(WARNING, 'The game server says %d bytes, which nobody reads' % len(data))


def update(frame):
    """Follows each frame of the client. The match takes as much time as the client has told."""
    while rally.wait >= STEP_MS:
        rally.wait -= STEP_MS
        points = rally.points[:]
        struck = rally.step()
        if struck or rally.wait < STEP_MS:      # between two moments the client draws a straight line
            send_moment()
        if rally.points != points:
            send_score()


def send_moment():
    players = [_struct.pack('<3fBi?', p.x, p.y, p.z, p.pose, p.contact * STEP_MS, p == rally.holder) for p in (rally.own, rally.guest)]
    host.send_l2c(_struct.pack('<Bi3f', MOVED, rally.now * STEP_MS, *rally.shuttle) + b''.join(players))


def send_score():
    host.send_l2c(_struct.pack('<BBB???', SCORE, *rally.points, rally.server == rally.own, rally.netted, rally.is_over()))
    host.send_l2s(_struct.pack('<BB', *rally.points))


def bridge_cmd():
    """The client waits for what its last command brings."""
    update(0)


# No match is recorded yet.

def set_frame_datas(data):
    pass


def rerun_replay():
    pass
