namespace ResourceTool;

/// <summary>Shows assets one after the other, in front of the scene's camera.</summary>
public abstract class AssetCheckManager<T> : CheckManager<T> where T : AssetCheckManager<T>
{
    SceneObject? m_CurrentObject;

    protected static Camera PlaceMainCamera()
    {
        Camera? camera = Scene.FindComponent<Camera>();
        if (camera == null) throw new InvalidOperationException("The tool scene has no camera");

        camera.Transform.Position = new Vector3(0, 0, -10);
        return camera;
    }

    public SceneObject? GetCurrentGameObject() => m_CurrentObject;

    /// <summary>It is turned towards the camera, and destroyed when its turn has ended.</summary>
    public void SetCurrentGameObject(SceneObject instance)
    {
        m_CurrentObject = instance;
        (instance.Transform.Position, instance.Transform.EulerAngles) = (Vector3.zero, new Vector3(0, 180, 0));
    }

    public void CurrentResCheckEnd()
    {
        Destroy(m_CurrentObject);
        m_CurrentObject = null;
        if (InitOrMoveToNextResource()) ShowResource();
        else
        {
            CheckEnd();
            Stop();
        }
    }

    /// <summary>Records the asset that was shown, if any, and chooses the next. False after the last.</summary>
    protected abstract bool InitOrMoveToNextResource();

    /// <summary>Changes to the state that loads the chosen asset.</summary>
    protected abstract void ShowResource();

    /// <summary>Runs once, after the last asset: writes the reports, then the status.</summary>
    protected abstract void CheckEnd();
}
