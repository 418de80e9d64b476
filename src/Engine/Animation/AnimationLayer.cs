using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>A part of a body that does something by itself while the rest does what its animator plays: arms strike while the legs run on.
/// It looks where its clip looks, however the bones below it are turned.</summary>
/// <param name="top">The bone that carries it.</param>
internal sealed class AnimationLayer(string top)
{
    /// <summary>Seconds in which it comes from one movement into the next.</summary>
    private const float FadeTime = 0.15f;

    /// <summary>How quickly it turns to another side: who turns back in the middle of a blow brings his chest round, and does not throw it.</summary>
    private const float TurnRate = 12;

    /// <summary>Where a clip is worked out: one body after the other.</summary>
    private static BonePose[] _clipPose = [];

    private AnimationClip? _clip, _nextClip;
    private bool _isChanging;
    private double _time;
    private float _fadeProgress = FadeTime;

    /// <summary>How it stood when it began what it does, and how far the hips were turned then.</summary>
    private BonePose[] _poseBefore = [];

    private float _hipTurn, _hipTurnBefore, _currentTurn;

    /// <summary>How far it is to look aside, in radians.</summary>
    public float TargetTurn { get; set; }

    /// <summary>What it does from the next frame on; with null it goes along with the rest again.</summary>
    public void Play(AnimationClip? clip, double time = 0) => (_nextClip, _time, _isChanging) = (clip, clip == null ? _time : time, clip != null || _clip != null);

    /// <summary>Once a frame, while the skeleton still stands as it was seen last.</summary>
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

    /// <summary>Writes itself over the pose of the whole body.</summary>
    public void ApplyTo(SkeletonRig rig, Span<BonePose> pose)
    {
        if (_clip == null && _fadeProgress >= FadeTime || rig.IndexOf(top) is not (> 0 and var first))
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
            // A waist gives way by a radian and no more. Who turns farther takes his hips along, and who whirls round his legs.
            goal = aside - MathF.Sin(aside);
        }
        _hipTurn = _hipTurnBefore + MathF.IEEERemainder(goal - _hipTurnBefore, MathF.Tau) * share;
        ref var hips = ref pose[rig.Parents[first]];
        hips.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, _hipTurn) * hips.Rotation;
        if (_clip != null) _clipPose[first].Rotation = Quaternion.Conjugate(Facing(rig, pose, first)) * look * _clipPose[first].Rotation;
        for (var i = first; i < pose.Length; i++)
            if (rig.IsSameOrBelow(i, first)) pose[i] = BonePose.Lerp(_poseBefore[i], _clip != null ? _clipPose[i] : pose[i], share);
    }

    /// <summary>How all that a bone hangs on is turned.</summary>
    private static Quaternion Facing(SkeletonRig rig, ReadOnlySpan<BonePose> pose, int bone)
    {
        var turn = Quaternion.Identity;
        while ((bone = rig.Parents[bone]) >= 0) turn = pose[bone].Rotation * turn;
        return turn;
    }
}
