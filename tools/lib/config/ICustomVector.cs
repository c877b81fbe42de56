namespace GameTool;

// The engine's vectors as they stand in documents.

public interface ICustomVector2
{
    Vector2 GetVector();
    void SetVector(Vector2 vector);
}

public interface ICustomVector3
{
    Vector3 GetVector();
    void SetVector(Vector3 vector);
}

public interface ICustomVector4
{
    Vector4 GetVector();
    void SetVector(Vector4 vector);
}
