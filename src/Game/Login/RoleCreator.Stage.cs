namespace Dawnmere.Game;

// The six heroes on the turntable. The one in front is alive, the others are statues.
public sealed partial class RoleCreator
{
    private const int PillarCount = StartCreater.MAX_CREATER;

    private readonly InputGrace _flightEnd = new(InputGrace.PageTurnTime);

    private StartCreater? _turntable;

    private static RoleSceneMgr Stage => RoleSceneMgr.Instance;

    public void Show3DObjects()
    {
        Host.SetActive(true);
        FindTurntable();
        SelectHero(0, 0);
        // Without a loaded scene there is no camera flight to wait for, so the player can enter a name at once.
        if (Stage.SceneObj.Exists())
        {
            RootObj.SetActive(false);
            SelecetButtonsObj.SetActive(false);
        }
        else PlayAginAnim();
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
        _turntable.RotationRange = PillarCount;
        _turntable.OnDragEndHandle += OnDragEnd;
        _turntable.OnClickHandle += OnClick;
        _turntable.onChange += OnArrived;
    }

    private void StopListeningToStage()
    {
        Stage.OnInitEnd -= FindTurntable;
        Stage.OnPlayStart -= OnPlayStart;
        Stage.OnPlayEnd -= OnPlayEnd;
        if (_turntable == null)
            return;
        _turntable.OnDragEndHandle -= OnDragEnd;
        _turntable.OnClickHandle -= OnClick;
        _turntable.onChange -= OnArrived;
    }

    private void OnPlayStart(RoleSceneStatus from, RoleSceneStatus to)
    {
        if (!Host.ActiveInHierarchy || to != RoleSceneStatus.Create)
            return;
        FindTurntable();
        for (var i = 0; i < PillarCount; i++) ShowStatue(i);
        var chosen = mCurOcc * 2 + mCurSex;
        Stage.ShowOnlyFront(chosen);
        _turntable!.RotationRange = PillarCount;
        _turntable.JumpTo(chosen, 0);
    }

    private void OnPlayEnd(RoleSceneStatus from, RoleSceneStatus to)
    {
        if (!Host.ActiveInHierarchy || to != RoleSceneStatus.Create)
            return;
        _flightEnd.Start(this);
        ShowFrontHero();
    }

    private void TurnBy(int direction) => TurnTo((mCurOcc * 2 + mCurSex + direction + PillarCount) % PillarCount);

    private void TurnTo(int target)
    {
        if (_turntable.Exists()) _turntable.TurnTo(target);
        else SelectHero(target / 2, target % 2);
    }

    private void OnClick(int index, SceneObject pillar)
    {
        if (Host.ActiveInHierarchy && _turntable!.IsEnable) TurnTo(index);
    }

    /// <summary>Selects the hero on the pillar that turns to the front. His name can be entered when he has arrived.</summary>
    private void OnDragEnd(int from, int to)
    {
        if (from == to || !Host.ActiveInHierarchy)
            return;
        SelectHero(to / 2, to % 2);
        RootObj.SetActive(false);
        for (var i = 0; i < PillarCount; i++) ShowStatue(i);
        Stage.ShowOnlyFront(to);
        Stage.InitCameraAni();
        Stage.SceneCameraAni?.SetBool("layuanjingtou", true);
        if (!SystemSettingData.CloseLoginBGMusic) KyAudioManager.Instance.PlaySound("CJ_HD_voice");
    }

    /// <summary>Called when a pillar has reached the front. If the camera is still flying, the hero appears after the flight
    /// instead.</summary>
    private void OnArrived(int index)
    {
        if (Host.ActiveInHierarchy && _turntable!.IsEnable) ShowFrontHero();
    }

    private void ShowFrontHero()
    {
        if (!RootObj.ActiveSelf) LoadFinishEffect();
        RootObj.SetActive(true);
        SelecetButtonsObj.SetActive(true);
        var center = _turntable!.CenterIndex;
        Stage.SetDissolveIsShow(center, true);
        Stage.SetCreatedRoleIsPlay(center, true);
        Stage.SetCreatedRoleIsShow(center, true);
        UpdateHeroHair();
        Stage.InitCameraAni();
        Stage.PlayCreateRoleCamearAni(center, true);
    }

    /// <summary>Whether the hero in front has the hair for the entered name. True if there is no hero.</summary>
    private bool IsHairUpToDate =>
        !_turntable.Exists() || Stage.GetCreatedRoleName(_turntable.CenterIndex) is not { } name
            || Hair.LookOf(name) == Hair.LookOf(textBox1.Text.Trim());

    private void UpdateHeroHair()
    {
        if (_turntable.Exists()) Stage.SetCreatedRoleName(_turntable.CenterIndex, textBox1.Text.Trim());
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
