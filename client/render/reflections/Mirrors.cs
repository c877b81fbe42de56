using Engine;

/// <summary>What both kinds of reflection do alike.</summary>
static class Mirrors
{
    /// <summary>The plane holds the points whose product with its unit normal, x to z, is -w.</summary>
    internal static Matrix About(Vector4 plane)
    {
        ReadOnlySpan<float> p = [plane.x, plane.y, plane.z, plane.w];
        Matrix reflection = Matrix.Identity;
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 4; column++) reflection[row, column] -= 2 * p[row] * p[column];
        return reflection;
    }

    internal static void CopyLens(Camera from, Camera to)
    {
        to.Near = from.Near;
        to.Far = from.Far;
        to.Flat = from.Flat;
        to.FlatSize = from.FlatSize;
        to.FieldOfView = from.FieldOfView;
        to.Aspect = from.Aspect;
    }
}
