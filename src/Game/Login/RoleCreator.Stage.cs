namespace Dawnmere.Game;

// The six on their pillars: whoever comes to the front comes to life.
public sealed partial class RoleCreator
{
    private const int Pillars = StartCreater.MAX_CREATER;
    private const float TurnSeconds = 0.4f, FlatLifeSeconds = 0.1f;

    private StartCreater? _turntable;

    private static RoleSceneMgr Stage => RoleSceneMgr.Instance;

    public void Show3DObjects()
    {
        Host.SetActive(true);
        FindTurntable();
        Choose(0, 0);
        // The place behind may come later than a fast player. Names can be given without it.
        if (!Stage.SceneObj.Exists()) PlayAginAnim();
        Stage.ChangeStatus(RoleSceneStatus.Create);
    }

    private void ListenToStage()
    {
        Stage.OnInitEnd += FindTurntable;
        Stage.OnPlayStart += OnPlayStart;
        Stage.OnPlayEnd += OnPlayEnd;
    }

    private void FindTurntable()
    {
        if (_turntable.Exists() || !Stage.StartCreater.Exists())
            return;
        _turntable = Stage.StartCreater;
        _turntable.RotationRange = Pillars;
        _turntable.OnDragEndHandle += OnDragEnd;
    }

    private void LeaveStage()
    {
        Stage.OnInitEnd -= FindTurntable;
        Stage.OnPlayStart -= OnPlayStart;
        Stage.OnPlayEnd -= OnPlayEnd;
        if (_turntable != null) _turntable.OnDragEndHandle -= OnDragEnd;
    }

    private void OnPlayStart(RoleSceneStatus from, RoleSceneStatus to)
    {
        if (!Host.ActiveInHierarchy || to != RoleSceneStatus.Create)
            return;
        FindTurntable();
        for (var i = 0; i < Pillars; i++) ShowStatue(i);
        Stage.ShowOnlyFront(0);
        _turntable!.RotationRange = Pillars;
        _turntable.JumpTo(0, 0);
        RootObj.SetActive(false);
        SelecetButtonsObj.SetActive(false);
    }

    private void OnPlayEnd(RoleSceneStatus from, RoleSceneStatus to)
    {
        if (!Host.ActiveInHierarchy || to != RoleSceneStatus.Create)
            return;
        ShowRoot();
        ShowRoleDissolveDelay();
    }

    private void Turn(int way) => TurnTo(((_turntable?.CenterIndex ?? mCurOcc * 2 + mCurSex) + way + Pillars) % Pillars);

    private void TurnTo(int target)
    {
        if (!_turntable.Exists())
        {
            Choose(target / 2, target % 2);
            return;
        }
        var from = _turntable.CenterIndex;
        if (from == target || !_turntable.IsEnable)
            return;
        _turntable.JumpTo(target, TurnSeconds);
        OnDragEnd(from, target);
    }

    private void OnDragEnd(int from, int to)
    {
        if (from == to || !Host.ActiveInHierarchy)
            return;
        ShowRootByDelay();
        ShowRoleDissolveDelay();
        if (!SystemSettingData.CloseLoginBGMusic) KyAudioManager.Instance.PlaySound("CJ_HD_voice");
    }

    /// <summary>Whoever turns on is asked for no name yet.</summary>
    private void ShowRootByDelay()
    {
        CancelCall(ShowRoot);
        SelecetButtonsObj.SetActive(true);
        RootObj.SetActive(false);
        CallLater(ShowRoot, TurnSeconds);
    }

    private void ShowRoot()
    {
        var center = _turntable!.CenterIndex;
        Choose(center / 2, center % 2);
        RootObj.SetActive(true);
        SelecetButtonsObj.SetActive(true);
        LoadFinishEffect();
    }

    private void ShowRoleDissolveDelay()
    {
        CancelCall(ShowRoleDissolve);
        CallLater(ShowRoleDissolve, Stage.Is2D ? FlatLifeSeconds : TurnSeconds);
        for (var i = 0; i < Pillars; i++) ShowStatue(i);
        Stage.ShowOnlyFront(_turntable!.CenterIndex);
        Stage.InitCameraAni();
        Stage.SceneCameraAni?.SetBool("layuanjingtou", true);
    }

    private void ShowRoleDissolve()
    {
        var center = _turntable!.CenterIndex;
        Stage.SetDissolveIsShow(center, true);
        Stage.SetCreatedRoleIsPlay(center, true);
        Stage.SetCreatedRoleIsShow(center, true);
        Stage.InitCameraAni();
        Stage.PlayCreateRoleCamearAni(center, true);
    }

    private static void ShowStatue(int pillar)
    {
        Stage.SetPillarIsShow(pillar, true);
        Stage.SetHeroIsShow(pillar, true);
        Stage.SetDissolveIsShow(pillar, false);
        Stage.SetCreatedRoleIsShow(pillar, false);
        Stage.SetCreateButtonIsShow(pillar, false);
    }
}
