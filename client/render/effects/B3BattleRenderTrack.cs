using Engine;

/// <summary>A track of a timeline whose clips set the blurs of the match's camera.</summary>
public class B3BattleRenderTrack : TimelineTrack
{
    protected override Type Binds => typeof(B3BattleRendererSetup);
}

public class B3BattleRenderControlAsset : PlayableAsset
{
    public B3BattleRenderControl renderSetup = new();

    public override PlayableBehaviour CreatePlayable() => renderSetup.Copy();
}

/// <summary>Its values stay in the setup when the clip is over, so a timeline ends with a clip that switches them off.</summary>
public class B3BattleRenderControl : PlayableBehaviour
{
    public bool enableRadialBlur;
    public float screenMaskScale, screenBlurStrengh, screenSampleDist, centerX, centerY;

    public bool enableDOF;
    public float gaussianStart, guassianEnd, guassianMaxRadius;
    public bool highQualitySampling;
    public bool enableDepthOnly;

    public override void ProcessFrame(double time, object? playerData)
    {
        if (playerData is not B3BattleRendererSetup setup) return;

        SetupRadialBlur(setup);
        SetupDOF(setup);
    }

    public void SetupRadialBlur(B3BattleRendererSetup setup)
    {
        setup.enableRadialBlur = enableRadialBlur;
        setup.m_screenMaskScale = screenMaskScale;
        setup.m_screenBlurStrengh = screenBlurStrengh;
        setup.m_screenSampleDist = screenSampleDist;
        (setup.m_centerX, setup.m_centerY) = (centerX, centerY);
    }

    public void SetupDOF(B3BattleRendererSetup setup)
    {
        DepthOfField dof = setup.m_depthOfField;
        dof.enableDOF = enableDOF;
        (dof.gaussianStart, dof.gaussianEnd, dof.gaussianMaxRadius) = (gaussianStart, guassianEnd, guassianMaxRadius);
        dof.highQualitySampling = highQualitySampling;
        setup.enableDepthOnly = enableDepthOnly;
    }
}
