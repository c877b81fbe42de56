// Counts the transparent surfaces that are seen.
@property _Color 0,0,0.1,1
@pass Count blend=add depth=test
@include UI/OverDraw
