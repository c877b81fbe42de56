/*
 * Supplies the types that the tests' templates name in their text and the packer fills in.
 * Renaming a type, field or method here breaks those texts and the fault messages expected from
 * them.
 */
using Engine;

namespace EngineTests;

/// <summary>Components with every sort of stored field, for the templates of these tests.</summary>
class Piece : Component
{
    public enum Shape { Round, Square }

    public int number = 5;
    public string text = "";
    public Shape shape;
    public Color color = Color.white;
    public Curve curve = new();
    public Piece? other;
    public SceneObject? thing;
    public Sprite? sprite;
    public List<string> words = [];
    /// <summary>
    /// A template that sets just "left" must leave this "kept" in place.
    /// </summary>
    public Pair pair = new() { right = "kept" };
    public List<Pair> pairs = [];
    public Signal pressed = new();

    [NotStored] public int Presses;

    public void Press() => Presses++;
}

/// <summary>
/// Derived, so that a block's Piece can be replaced by it and still be found as a Piece.
/// </summary>
sealed class BigPiece : Piece
{
    public float weight;
}

[Stored]
sealed class Pair
{
    public string left = "";
    public string right = "";
    public Component? target;
}

sealed class Settings : DataAsset
{
    public int port;
    public List<Pair> servers = [];
}
