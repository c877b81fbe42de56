using Engine;

/// <summary>Gives the way that a character's clips go to another object, usually one above it.</summary>
public class RootMotionHandler : Component, IRootMotion
{
    public Transform? m_ViewRoot;
    AnimationMixer? m_AnimMixer;

    public bool applyRootMotion => m_AnimMixer != null && m_AnimMixer.Animator != null && m_AnimMixer.Animator.ApplyRootMotion;

    protected override void OnStarted() => m_AnimMixer = Owner.GetComponent<AnimationMixer>();

    public void SetViewRoot(Transform? viewRoot) => m_ViewRoot = viewRoot;

    public void OnAnimatorMove()
    {
        if (applyRootMotion && m_ViewRoot != null) m_ViewRoot.Position += m_AnimMixer!.Animator!.DeltaPosition;
    }
}
