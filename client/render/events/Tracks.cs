using Engine;

/// <summary>An activation track that the game logic finds by its id.</summary>
public class B3ActivationTrack : ActivationTrack
{
    public int id;
    TimelineDirector? m_Director;

    public void BindDirector(TimelineDirector? director) => m_Director = director;

    public TimelineDirector? GetDirector() => m_Director;
}

/// <summary>A control track that the game logic finds by its id.</summary>
public class B3ControlTrack : ControlTrack
{
    public int id;
    public ClipParentNode ClipParent = new();
    TimelineDirector? m_Director;

    public void BindDirector(TimelineDirector? director) => m_Director = director;

    public TimelineDirector? GetDirector() => m_Director;
}

/// <summary>Where the game logic puts what a track's clips bring.</summary>
[Stored]
public class ClipParentNode
{
    public string ParentNodeName = "";
    public Vector3 Position;
    public bool IsNameplate;
}
