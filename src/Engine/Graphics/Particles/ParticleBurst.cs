namespace Dawnmere.Engine;

/// <summary>Particles that come all at once, so many seconds after the start of each round.</summary>
[SerializableRecord]
public sealed class ParticleBurst
{
    public float Time;
    public int Count = 10;
}

/// <summary>Where particles begin, and where to: in a box and up, in a ball and away from its centre, in a cone that opens up.</summary>
public enum ParticleShape { Box, Sphere, Cone }

/// <summary>Toward the camera, drawn out along the way they fly, or flat on the ground.</summary>
public enum ParticleFacing { Camera, Stretched, Ground }
