// What stands around the court: two tones and an outline. Its shadow is painted on the ground.
@property _MainTex white
@property _Emission 0,0,0
@property _DivertColor 0,0,0,0
@property _DivertColor2 0,0,0,0
@property _Color 0.006,0.032,0.025,1
@property _Border 1.2
@property _Width 0.0045
@keywords _PICTURE
@include Toon/Divert

@pass Color
@include Toon/TwoTones

@pass OutLine cull=front
@include Toon/Hull
