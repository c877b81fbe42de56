// Bakes the lookup for a picture that is tone mapped already.
@include Pipeline/Grade
@pass Bake

void main()
{
    color = vec4(curved(min(graded(toLight(entry())), 1.0)), 1);
}
