namespace Dawnmere.Game;

// The panel and the pillars: what is chosen on one is chosen on the other.
public sealed partial class RoleSelector
{
    private const int Pillars = StartCreater.MAX_CREATER;
    private const float TurnSeconds = 0.4f;

    private StartCreater? _turntable;
    private bool _listens;

    private static RoleSceneMgr Stage => RoleSceneMgr.Instance;

    public void PreBtn_MouseLeftButtonUp() => Turn(-1);

    public void NextBtn_MouseLeftButtonUp() => Turn(1);

    private void ListenToStage()
    {
        if (!_listens)
        {
            _listens = true;
            Stage.OnInitEnd += OnRoleSceneMgrInitEnd;
            Stage.OnPlayStart += OnRoleSceneMgrPlayStart;
            Stage.OnPlayEnd += OnRoleSceneMgrPlayEnd;
        }
        if (_turntable.Exists() || !Stage.StartCreater.Exists())
            return;
        _turntable = Stage.StartCreater;
        _turntable.OnDragEndHandle += OnStartCreaterDragEnd;
        _turntable.OnClickHandle += OnStartCreaterClick;
    }

    private void LeaveStage()
    {
        foreach (var model in m_RoleModels.Values) ManagedObject.RemoveObject(model);
        m_RoleModels.Clear();
        Stage.OnInitEnd -= OnRoleSceneMgrInitEnd;
        Stage.OnPlayStart -= OnRoleSceneMgrPlayStart;
        Stage.OnPlayEnd -= OnRoleSceneMgrPlayEnd;
        if (_turntable == null)
            return;
        _turntable.OnDragEndHandle -= OnStartCreaterDragEnd;
        _turntable.OnClickHandle -= OnStartCreaterClick;
    }

    private void OnRoleSceneMgrInitEnd()
    {
        if (!Host.ActiveInHierarchy)
            return;
        ListenToStage();
        _turntable!.RotationRange = MostRoles;
        StartTask(LoadRoleModel());
    }

    private void OnRoleSceneMgrPlayStart(RoleSceneStatus from, RoleSceneStatus to)
    {
        if (!Host.ActiveInHierarchy || to != RoleSceneStatus.Select)
            return;
        RootObj.SetActive(false);
        SelecetButtonsObj.SetActive(false);
        _turntable?.JumpTo(0, 0);
        foreach (var model in m_RoleModels.Values) model.OrNull()?.SetActive(true);
        ShowPillars();
    }

    private void OnRoleSceneMgrPlayEnd(RoleSceneStatus from, RoleSceneStatus to)
    {
        if (!Host.ActiveInHierarchy || to != RoleSceneStatus.Select)
            return;
        if (_turntable != null) _turntable.RotationRange = MostRoles;
        ShowPillars();
        ShowRoot();
    }

    /// <summary>Four of the six are used. A role stands on its own; where none is, one can be made.</summary>
    private void ShowPillars()
    {
        for (var i = 0; i < Pillars; i++)
        {
            Stage.SetPillarIsShow(i, i < MostRoles);
            Stage.SetDissolveIsShow(i, false);
            Stage.SetCreatedRoleIsShow(i, false);
            Stage.SetHeroIsShow(i, false);
            Stage.SetCreateButtonIsShow(i, i >= _roles.Count && i < MostRoles);
        }
    }

    private void ShowRoot()
    {
        SelecetButtonsObj.SetActive(true);
        if (_roles.Count == 0)
            return;
        var center = _turntable?.CenterIndex ?? 0;
        if (_turntable != null && (uint)center < (uint)m_ListItems.Length) Select(m_ListItems[center], turns: false);
        RootObj.SetActive(m_SelectItem is { HintToCreate: false });
        RefreshInfo();
    }

    private void Turn(int way) => TurnTo(Math.Clamp((_turntable?.CenterIndex ?? 0) + way, 0, MostRoles - 1));

    private void TurnTo(int target)
    {
        if (_turntable is not { IsEnable: true } table || table.CenterIndex == target)
            return;
        var from = table.CenterIndex;
        table.JumpTo(target, TurnSeconds);
        OnStartCreaterDragEnd(from, target);
    }

    private void OnStartCreaterDragEnd(int from, int to)
    {
        if (!Host.ActiveInHierarchy || from == to)
            return;
        if (!SystemSettingData.CloseLoginBGMusic) KyAudioManager.Instance.PlaySound("CJ_HD_voice");
        RootObj.SetActive(false);
        CancelCall(ShowRoot);
        CallLater(ShowRoot, TurnSeconds);
    }

    private void OnStartCreaterClick(int index, SceneObject pillar)
    {
        if (!Host.ActiveInHierarchy || (uint)index >= (uint)m_ListItems.Length)
            return;
        if (index != _turntable!.CenterIndex) TurnTo(index);
        else if (m_ListItems[index].HintToCreate) CreateRoleBtn_MouseLeftButtonUp();
    }
}
