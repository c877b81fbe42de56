# The court in metres. The origin lies on the ground below the middle of the net; x runs along the net, z from side to side.
HALF_LENGTH = 6.70
HALF_WIDTH = 2.59          # singles
SHORT_SERVICE_LINE = 1.98
NET_HEIGHT = 1.524


def is_in(x, z):
    return abs(x) <= HALF_WIDTH and abs(z) <= HALF_LENGTH
