using Engine;

namespace VTPublic.UI;

/// <summary>What players can do with a gamepad.</summary>
public class PlayerActions
{
    const float Pushed = 0.5f;    // part of a stick's way that counts as a press

    /// <summary>The key name of each action. They are passed on in this order.</summary>
    public readonly OrderedDictionary<PlayerAction, string> inputMap = [];

    /// <summary>The face buttons count by their place. Plus and Minus are the small buttons of one family; on the others they are Menu and Back alone.</summary>
    public static PlayerActions CreateWithDefaultBindings()
    {
        var actions = new PlayerActions();
        actions.Add(EventDef.Menu, PadButton.Start);
        actions.Add(EventDef.Plus, pad => pad.Family == PadFamily.Nintendo && pad.IsDown(PadButton.Start));
        actions.Add(EventDef.Minus, pad => pad.Family == PadFamily.Nintendo && pad.IsDown(PadButton.Back));
        actions.Add(EventDef.A, PadButton.South);
        actions.Add(EventDef.B, PadButton.East);
        actions.Add(EventDef.X, PadButton.West);
        actions.Add(EventDef.Y, PadButton.North);
        actions.Add(EventDef.LeftBumper, PadButton.LeftShoulder);
        actions.Add(EventDef.RightBumper, PadButton.RightShoulder);
        actions.Add(EventDef.LeftTrigger, PadButton.LeftTrigger);
        actions.Add(EventDef.RightTrigger, PadButton.RightTrigger);
        actions.Add(EventDef.RightStickDown, pad => pad.RightStick.y < -Pushed);
        actions.Add(EventDef.RightStickUp, pad => pad.RightStick.y > Pushed);
        actions.Add(EventDef.RightStickLeft, pad => pad.RightStick.x < -Pushed);
        actions.Add(EventDef.RightStickRight, pad => pad.RightStick.x > Pushed);
        actions.Add(EventDef.LeftStickDown, pad => pad.LeftStick.y < -Pushed);
        actions.Add(EventDef.LeftStickUp, pad => pad.LeftStick.y > Pushed);
        actions.Add(EventDef.LeftStickLeft, pad => pad.LeftStick.x < -Pushed);
        actions.Add(EventDef.LeftStickRight, pad => pad.LeftStick.x > Pushed);
        actions.Add(EventDef.DPadUp, PadButton.DPadUp);
        actions.Add(EventDef.DPadDown, PadButton.DPadDown);
        actions.Add(EventDef.DPadLeft, PadButton.DPadLeft);
        actions.Add(EventDef.DPadRight, PadButton.DPadRight);
        actions.Add(EventDef.Back, PadButton.Back);
        actions.Add(EventDef.LeftStickButton, PadButton.LeftStick);
        actions.Add(EventDef.RightStickButton, PadButton.RightStick);
        return actions;
    }

    void Add(string key, PadButton button) => Add(key, pad => pad.IsDown(button));

    void Add(string key, Func<Gamepad, bool> control) => inputMap.Add(new PlayerAction(control), key);

    internal void Update()
    {
        foreach ((PlayerAction action, _) in inputMap) action.Update();
    }
}
