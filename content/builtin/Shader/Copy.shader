// Brings a picture from one target to another.
@pass Copy

void main()
{
    color = texture(_MainTex, uv);
}
