// Bakes the lookup for light of any brightness, with the tone mapping in it.
@keywords _TONEMAP_ACES _TONEMAP_NEUTRAL
@include Pipeline/Grade
@pass Bake

void main()
{
    color = vec4(curved(toneMapped(graded(fromLog(entry())))), 1);
}
