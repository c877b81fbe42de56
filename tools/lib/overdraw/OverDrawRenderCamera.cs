namespace GameTool;

/// <summary>Measures how many pixels a view draws, each layer counted, in per cent of one screen.</summary>
public class OverDrawRenderCamera
{
    public const int DEFAULT_WIDTH = 960, DEFAULT_HEIGHT = 640;
    public const float BASE_PIX_SIZE = DEFAULT_WIDTH * DEFAULT_HEIGHT;
    public const float CameraAspect = 1.5f;
    public const string PixelSumCalculatorShaderName = "PixelSumCalculator.compute";
    public const string CopyTextureShaderName = "CopyTexture.compute";
    public const string ComputeShaderPath = "PixelSumTool/Shader/";

    Shader? m_OverdrawShader;
    Camera m_Camera = null!;
    RenderTexture? m_CameraRenderTarget;
    PixelSumCalculator? m_Calculator;

    /// <summary>False before a successful <see cref="Init()"/>, when nothing else may be asked of it.</summary>
    public bool IsReady => m_Calculator != null;

    /// <summary>With the programs of the project.</summary>
    public void Init()
    {
        if (FindProgram(CopyTextureShaderName).Living() is { } copy && FindProgram(PixelSumCalculatorShaderName).Living() is { } sum) Init(sum, copy);
    }

    public static ComputeProgram? FindProgram(string name)
    {
        string path = EngineAssetUtils.GetAssetRealPathByRelativePathAndName(name, ComputeShaderPath);
        if (path != "") return new ComputeProgram(name, File.ReadAllText(ToolFolders.InData(path["Assets/".Length..])));

        EngineLog.LogError("cant' find shader by name " + ComputeShaderPath + name);
        return null;
    }

    public void Init(ComputeProgram pixelSumCalculator, ComputeProgram copyTexture)
    {
        m_Calculator = new PixelSumCalculator();
        m_Calculator.Init(DEFAULT_WIDTH, DEFAULT_HEIGHT, pixelSumCalculator, copyTexture);
        m_OverdrawShader = Bundle.BuiltIn.Load<Shader>("Custom/Overdraw");
        Rendering.Fog = false;

        // Plain bytes: the curve of an sRGB target would spoil the count.
        m_CameraRenderTarget = HiddenCamera.NewTarget(DEFAULT_WIDTH, DEFAULT_HEIGHT, PixelFormat.Rgba8);
        m_Camera = HiddenCamera.Make("OverDrawCaculateMgr", m_CameraRenderTarget);
        (m_Camera.Clear, m_Camera.Background) = (ClearFlags.Color, Color.black);
        m_Camera.Transform.Position = new Vector3(0, 0, -10);
    }

    public void SetCameraTransform(Vector3 position, Vector3 rotation) => (m_Camera.Transform.Position, m_Camera.Transform.EulerAngles) = (position, rotation);

    /// <returns>1,627 at most.</returns>
    public float DoCaculate()
    {
        if (m_Calculator == null) throw new InvalidOperationException("The over-draw camera has not been initialised");

        m_Camera.RenderNow(m_OverdrawShader);
        return m_Calculator.GetPixSum(m_CameraRenderTarget!) / 1e-7f / BASE_PIX_SIZE * 100;
    }

    /// <summary>The camera's object stays in the scene.</summary>
    public void Destroy()
    {
        m_Calculator?.Destroy();
        EngineObject.DestroyNow(m_CameraRenderTarget);
    }
}
