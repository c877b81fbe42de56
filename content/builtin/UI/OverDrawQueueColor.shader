// Counts the opaque surfaces that pass the depth test, in the order in which they are drawn.
@property _Color 0,0.1,0,1
@pass Count blend=add depth=write
@include UI/OverDraw
