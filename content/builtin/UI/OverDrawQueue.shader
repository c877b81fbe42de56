// Counts all opaque surfaces at a pixel, hidden ones too.
@property _Color 0.1,0,0,1
@pass Count blend=add depth=off
@include UI/OverDraw
