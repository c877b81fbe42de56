namespace Engine;

/// <summary>Draws each particle of the system on its object as a square that faces the camera.</summary>
public sealed class ParticleRenderer : QuadRenderer
{
    ParticleSystem? System => Owner.GetComponent<ParticleSystem>();

    private protected override int Version => System.Living()?.Version ?? 0;

    private protected override void Build(Vector3 eye, Vector3 right, Vector3 up)
    {
        ParticleSystem? system = System;
        if (system == null) return;

        foreach (ParticleSystem.Particle particle in system.Living)
            Add(particle.Direction * (system.speed * (system.Time - particle.Birth)), right * (system.size / 2), up * (system.size / 2), ColorSpace.ToLinear(system.color));
    }
}
