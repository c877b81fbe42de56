using Engine;

namespace EngineTests;

public sealed class HitTests : CanvasTest
{
    const string Eye = "Eye  position=0,0,-5\n  + Camera", Box = "|Box\n  + BoxCollider";

    [Theory]
    [InlineData(Eye + Box, "Box")]
    [InlineData(Eye + Box + "|Near  position=0,0,-2\n  + SphereCollider", "Near")]
    [InlineData(Eye + "  layers=UI" + Box, "")]
    [InlineData(Eye + "  far=3" + Box, "")]
    [InlineData(Eye + "  viewport=0,0,0.4,1" + Box, "")]
    // The camera that draws last has its objects in front
    [InlineData(Eye + "  layers=Default" + Box + "|Top  position=0,0,-5\n  + Camera  layers=UI  depth=1|Last  layer=UI  position=0,0,9\n  + BoxCollider  size=9,9,9", "Last")]
    [InlineData(Eye + "  layers=Default" + Box + "|Top  position=0,0,-5\n  + Camera  layers=UI  depth=1", "Box")]
    public void Object_in_space_is_clicked(string objects, string clicked)
    {
        foreach (string each in objects.Split('|')) EngineObject.Copy(Read(each));
        string heard = "";
        foreach (Collider collider in Scene.FindComponents<Collider>()) collider.Owner.AddComponent<Listener>().Heard = name => heard += name;
        Click(new Vector2(667, 375));
        Assert.Equal(clicked, heard);

        // Behind every canvas
        Make("Plate\n  + Image");
        Click(new Vector2(667, 375));
        Assert.Equal(clicked, heard);
    }

    sealed class Listener : Component, IPointerClick
    {
        internal Action<string> Heard = null!;
        public void OnPointerClick(PointerEvent? e) => Heard(Name);
    }
}
