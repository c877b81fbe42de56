namespace ResourceTool.SceneStatistical;

// By these two an editor finds the objects that it has added to a scene.

public class SceneEditorSyncToolRoot : Component;

public class SceneEditorSyncToolCameraRoot : Component;

/// <summary>Stands for a view point in the scene, where it can be seen and moved.</summary>
public class SceneEditorSyncToolViewPointRoot : Component, IDebugDraw
{
    public float StayTime;
    [NotStored] public SceneStatisticalViewPointConfig m_SyncConfigInfo = new();

    public void RefreshByConfig()
    {
        (Owner.Name, StayTime) = (m_SyncConfigInfo.Name, m_SyncConfigInfo.StayTime);
        (Transform.Position, Transform.EulerAngles) = (m_SyncConfigInfo.Position.GetVector(), m_SyncConfigInfo.Rotation.GetVector());
    }

    public void SyncToConfig()
    {
        (m_SyncConfigInfo.Name, m_SyncConfigInfo.StayTime) = (Owner.Name, StayTime);
        m_SyncConfigInfo.Position.SetVector(Transform.Position);
        m_SyncConfigInfo.Rotation.SetVector(Transform.EulerAngles);
    }

    Camera? m_CurrentSceneCamera;

    public Camera? GetCurrentSceneCamera() => m_CurrentSceneCamera.Living() ?? (m_CurrentSceneCamera = Scene.FindComponent<Camera>());

    public void OnDebugDraw(DebugLines lines, bool selected)
    {
        lines.Sphere(Transform.Position, 0.2f, Color.green);
        Camera? camera = selected ? GetCurrentSceneCamera() : null;
        if (camera != null) lines.Frustum(Transform, camera.FieldOfView, near: 0.3f, far: 10, camera.Aspect, Color.green);
    }
}

/// <summary>Was meant to add a view point at the press of R. Scenes still carry it; it adds none.</summary>
public class AutoRecordViewPoint : Component
{
    public static void AutoAddViewPoint(Transform camera, float stayTime) { }
}
