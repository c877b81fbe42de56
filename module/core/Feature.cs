namespace Q7B3;

/// <summary>How a feature joins the game. It has a line in <see cref="Features"/>.</summary>
public abstract class Feature
{
    /// <summary>Runs once, before there is a screen: the time to add doors, settings and commands.</summary>
    public virtual void Init() { }

    /// <summary>A role has entered the game, and the hall is open. Not again after a lost connection was mended.</summary>
    public virtual void OnEntered() { }

    /// <summary>The role has left, or was thrown out: forget what was its own.</summary>
    public virtual void OnLeft() { }

    /// <summary>The module is about to be loaded anew: take back the handlers that <see cref="Init"/> has added to the client's lists.</summary>
    public virtual void TearDown() { }
}
