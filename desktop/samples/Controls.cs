/*
 * Calls the pointer handlers of controls whose names end in Hover or Pressed, so both looks show
 * without a mouse, then sets up the tabs, opens the dropdown and focuses a field. The scene must
 * contain all three.
 */
using Engine;
using VTPublic.UI;

namespace Desktop.Samples;

/// <summary>Puts the blocks into the states that only hands can give them.</summary>
sealed class Controls : Component
{
    protected override void OnStarted()
    {
        foreach (Control control in Scene.FindComponents<Control>())
        {
            if (control.Name.EndsWith("Hover", StringComparison.Ordinal)) control.OnPointerEnter(null);
            if (control.Name.EndsWith("Pressed", StringComparison.Ordinal)) control.OnPointerDown(null);
        }
        Scene.FindComponent<TabGroup>()!.InitByTabNames(["常规", "声音"], null, 0);
        Scene.FindComponent<PubDropdown>()!.Open();
        Scene.Find("FieldTyped")!.GetComponent<InputField>()!.Focus();
    }
}
