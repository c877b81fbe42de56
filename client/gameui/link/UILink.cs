using Engine;

namespace Q7B3.UI;

/// <summary>Leads the game logic to the parts of a template.</summary>
public class UILink : Component;
