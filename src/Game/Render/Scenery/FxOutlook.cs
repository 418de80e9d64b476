using System.Collections;

namespace Dawnmere.Game;

/// <summary>A place with a view: whoever comes to stand there looks out with the eye for some seconds, once in each visit to the land, or until he goes on.</summary>
public sealed class FxOutlook : Behaviour
{
    private const float Lens = 45, Far = 400;

    /// <summary>Where the eye is, and where it looks.</summary>
    public Transform? eye;

    public double seconds = 8;

    private bool _isSeen, _isHere;

    private static bool IsWalking => Global.Data.GameScene?.Leader is not { Action: not (GActions.Walk or GActions.Run) };

    protected override void OnCreated() => Host.Layer = Layers.ByName("LeaderTrigger");

    protected override void OnTriggerEnter(Collider other)
    {
        _isHere = true;
        if (!_isSeen) StartTask(LookOut());
    }

    protected override void OnTriggerExit(Collider other) => _isHere = false;

    private IEnumerator LookOut()
    {
        while (_isHere && IsWalking) yield return null;
        if (!_isHere || _isSeen || eye == null || SceneObject.Find("scene")?.GetComponent<PlayerCamera>() is not { } camera)
            yield break;
        _isSeen = true;
        camera.FocusOnTarget(eye.Position, eye.Rotation, Lens, Far);
        for (var end = GameTime.Time + seconds; GameTime.Time < end && !IsWalking;) yield return null;
        camera.ReleaseFocus();
    }
}
