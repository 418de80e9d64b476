using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Plays a clip on part of a skeleton, for example an attack with the arms while the legs run. The part faces where its own clip
/// faces, whatever the rest of the body does.</summary>
/// <param name="topBone">Name of the bone at the top of this part.</param>
internal sealed class AnimationLayer(string topBone)
{
    /// <summary>Cross-fade between two clips, in seconds.</summary>
    private const float FadeTime = 0.15f;

    /// <summary>How fast the layer turns to a new direction, per second. It turns smoothly so that a change during an attack does not jerk
    /// the chest.</summary>
    private const float TurnRate = 12;

    /// <summary>Buffer for the pose of the clip, shared by all layers because they are computed one after another.</summary>
    private static BonePose[] _clipPose = [];

    private AnimationClip? _clip, _nextClip;
    private bool _isChanging;
    private double _time;
    private float _fadeProgress = FadeTime;

    /// <summary>The pose when the current clip began.</summary>
    private BonePose[] _poseBefore = [];

    private float _hipTurn, _hipTurnBefore, _currentTurn;

    /// <summary>The angle to turn aside to, in radians.</summary>
    public float TargetTurn { get; set; }

    /// <summary>Plays a clip from the next frame on. Null returns to the animation of the whole body.</summary>
    public void Play(AnimationClip? clip, double time = 0) =>
        (_nextClip, _time, _isChanging) = (clip, clip == null ? _time : time, clip != null || _clip != null);

    /// <summary>Advances the layer. Call it once a frame, before the skeleton changes: `seen` is the pose drawn last.</summary>
    public void Update(float seconds, ReadOnlySpan<BonePose> seen)
    {
        if (_isChanging)
        {
            if (_poseBefore.Length != seen.Length) _poseBefore = new BonePose[seen.Length];
            seen.CopyTo(_poseBefore);
            _clip = _nextClip;
            _hipTurnBefore = _hipTurn;
            _fadeProgress = 0;
            _isChanging = false;
        }
        _time += seconds;
        _currentTurn = TargetTurn + (_fadeProgress < FadeTime ? 0 : (_currentTurn - TargetTurn) * MathF.Exp(-TurnRate * seconds));
        _fadeProgress += seconds;
    }

    /// <summary>Writes this part over the pose of the whole body.</summary>
    public void ApplyTo(SkeletonRig rig, Span<BonePose> pose)
    {
        if (_clip == null && _fadeProgress >= FadeTime || rig.IndexOf(topBone) is not (> 0 and var first))
            return;
        var share = Math.Min(1, _fadeProgress / FadeTime);
        var goal = 0f;
        var look = Quaternion.Identity;
        if (_clip != null)
        {
            if (_clipPose.Length < pose.Length) _clipPose = new BonePose[pose.Length];
            rig.Rest.CopyTo(_clipPose, 0);
            _clip.Sample(_time, rig, _clipPose);
            look = Quaternion.CreateFromAxisAngle(Vector3.UnitY, _currentTurn) * Facing(rig, _clipPose, first);
            var ahead = Vector3.Transform(Vector3.UnitZ, look);
            var aside = MathF.Atan2(ahead.X, ahead.Z);
            // The waist turns by sin(aside), so by one radian at most, and the hips turn by the rest. In a full spin this adds up to a full
            // turn of the legs.
            goal = aside - MathF.Sin(aside);
        }
        _hipTurn = _hipTurnBefore + MathF.IEEERemainder(goal - _hipTurnBefore, MathF.Tau) * share;
        ref var hips = ref pose[rig.Parents[first]];
        hips.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, _hipTurn) * hips.Rotation;
        if (_clip != null) _clipPose[first].Rotation = Quaternion.Conjugate(Facing(rig, pose, first)) * look * _clipPose[first].Rotation;
        for (var i = first; i < pose.Length; i++)
            if (rig.IsSameOrBelow(i, first)) pose[i] = BonePose.Lerp(_poseBefore[i], _clip != null ? _clipPose[i] : pose[i], share);
    }

    /// <summary>The combined rotation of all bones above this one.</summary>
    private static Quaternion Facing(SkeletonRig rig, ReadOnlySpan<BonePose> pose, int bone)
    {
        var rotation = Quaternion.Identity;
        while ((bone = rig.Parents[bone]) >= 0) rotation = pose[bone].Rotation * rotation;
        return rotation;
    }
}
