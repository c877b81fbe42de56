# What the client calls; "host" is its way back. Numbers in messages are little-endian; module/match has their other end.
#
# From the client   command, number, data
# From the server   nothing yet
# To the client     MOVED  milliseconds, shuttle x y z, then x y z pose of both players, the own one first
#                   SCORE  points of both, and to the game server the same without the kind
import _struct
import host
from rally import Rally

TIME, MOVE, STRIKE = 1, 2, 3        # number: milliseconds; none, with x and z in the data; the shot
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
    else:
        raise ValueError('There is no command %d' % command)


def s2l(data):
    host.log(WARNING, 'The game server says %d bytes, which nobody reads' % len(data))


def update(frame):
    """Follows each frame of the client. The match takes as much time as the client has told."""
    if not rally.wait:
        return
    points = rally.points[:]
    rally.go_on()
    if rally.points != points:
        send_score()
    own, guest = rally.own, rally.guest
    host.send_l2c(_struct.pack('<Bi3f3fB3fB', MOVED, rally.time, *(
        rally.shuttle + [own.x, own.y, own.z, own.pose, guest.x, guest.y, guest.z, guest.pose])))


def send_score():
    host.send_l2c(_struct.pack('<BBB', SCORE, *rally.points))
    host.send_l2s(_struct.pack('<BB', *rally.points))


def bridge_cmd():
    """The client waits for what its last command brings."""
    update(0)


# No match is recorded yet.

def set_frame_datas(data):
    pass


def rerun_replay():
    pass
