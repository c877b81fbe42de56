namespace Q7B3;

/// <summary>Work that one thread hands to another.</summary>
public interface IVThreadJob
{
    void Exec();

    /// <summary>Drops the job's data.</summary>
    void Reset();

    /// <summary>The job goes back to its pool.</summary>
    void Release();
}
