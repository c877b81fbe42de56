# The court in metres. The origin lies on the ground below the middle of the net; x runs along the net, z from side to side.
HALF_LENGTH = 6.70
HALF_WIDTH = 2.59          # singles
NET_HEIGHT = 1.524
