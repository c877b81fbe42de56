// Two tones, and an outline that can glow and fade to point something out.
@property _MainTex white
@property _Emission 0,0,0
@property _DivertColor 0,0,0,0
@property _DivertColor2 0,0,0,0
@property _Color 1,0.63,0.03,1
@property _Border 0
@property _Width 0
@keywords _PICTURE
@include Toon/Divert

@pass Color
@include Toon/TwoTones

@pass OutLine cull=front blend=alpha
@include Toon/Hull
