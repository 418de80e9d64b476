namespace Dawnmere.Game;

// Keeps the list and the turntable in step: both show the same selection.
public sealed partial class RoleSelector
{
    private const int PillarCount = StartCreater.MAX_CREATER;

    private StartCreater? _turntable;
    private bool _isListening;

    private static RoleSceneMgr Stage => RoleSceneMgr.Instance;

    public void PreBtn_MouseLeftButtonUp() => _turntable.OrNull()?.TurnBy(-1);

    public void NextBtn_MouseLeftButtonUp() => _turntable.OrNull()?.TurnBy(1);

    private void ListenToStage()
    {
        if (!_isListening)
        {
            _isListening = true;
            Stage.OnInitEnd += OnRoleSceneMgrInitEnd;
            Stage.OnPlayStart += OnRoleSceneMgrPlayStart;
            Stage.OnPlayEnd += OnRoleSceneMgrPlayEnd;
        }
        if (_turntable.Exists() || !Stage.StartCreater.Exists())
            return;
        _turntable = Stage.StartCreater;
        _turntable.OnDragEndHandle += OnStartCreaterDragEnd;
        _turntable.OnClickHandle += OnStartCreaterClick;
        _turntable.onChange += OnArrived;
    }

    private void StopListeningToStage()
    {
        foreach (var model in _roleModels.Values) ManagedObject.RemoveObject(model);
        _roleModels.Clear();
        Stage.OnInitEnd -= OnRoleSceneMgrInitEnd;
        Stage.OnPlayStart -= OnRoleSceneMgrPlayStart;
        Stage.OnPlayEnd -= OnRoleSceneMgrPlayEnd;
        if (_turntable == null)
            return;
        _turntable.OnDragEndHandle -= OnStartCreaterDragEnd;
        _turntable.OnClickHandle -= OnStartCreaterClick;
        _turntable.onChange -= OnArrived;
    }

    private void OnRoleSceneMgrInitEnd()
    {
        if (!Host.ActiveInHierarchy)
            return;
        ListenToStage();
        _turntable!.RotationRange = MaxRoles;
        StartTask(LoadRoleModel());
    }

    private void OnRoleSceneMgrPlayStart(RoleSceneStatus from, RoleSceneStatus to)
    {
        if (!Host.ActiveInHierarchy || to != RoleSceneStatus.Select)
            return;
        RootObj.SetActive(false);
        SelecetButtonsObj.SetActive(false);
        ListenToStage();
        _turntable?.JumpTo(_selectItem is { HintToCreate: false } chosen ? Array.IndexOf(m_ListItems, chosen) : 0, 0);
        UpdateModelVisibility();
        ShowPillars();
    }

    private void OnRoleSceneMgrPlayEnd(RoleSceneStatus from, RoleSceneStatus to)
    {
        if (!Host.ActiveInHierarchy || to != RoleSceneStatus.Select)
            return;
        if (_turntable != null) _turntable.RotationRange = MaxRoles;
        ShowPillars();
        if (_selectItem is { HintToCreate: false } chosen) PlayOccupationSound(chosen);
        ShowFrontRole();
    }

    /// <summary>Uses four of the six pillars. An empty one has a button for a new character.</summary>
    private void ShowPillars()
    {
        if (!Host.ActiveInHierarchy)
            return;
        for (var i = 0; i < PillarCount; i++)
        {
            Stage.SetPillarIsShow(i, i < MaxRoles);
            Stage.SetDissolveIsShow(i, false);
            Stage.SetCreatedRoleIsShow(i, false);
            Stage.SetHeroIsShow(i, false);
            Stage.SetCreateButtonIsShow(i, i >= _roles.Count && i < MaxRoles);
        }
    }

    private void ShowFrontRole()
    {
        SelecetButtonsObj.SetActive(true);
        if (_roles.Count == 0)
            return;
        var center = _turntable?.CenterIndex ?? 0;
        if (_turntable != null && (uint)center < (uint)m_ListItems.Length) Select(m_ListItems[center], turns: false);
        RootObj.SetActive(_selectItem is { HintToCreate: false });
        UpdateModelVisibility();
        RefreshInfo();
    }

    /// <summary>Called when a pillar has reached the front. If the camera is still flying, the character appears after the flight
    /// instead.</summary>
    private void OnArrived(int index)
    {
        if (Host.ActiveInHierarchy && _turntable!.IsEnable) ShowFrontRole();
    }

    private void OnStartCreaterDragEnd(int from, int to)
    {
        if (!Host.ActiveInHierarchy || from == to)
            return;
        if (!SystemSettingData.CloseLoginBGMusic) KyAudioManager.Instance.PlaySound("CJ_HD_voice");
        RootObj.SetActive(false);
        UpdateModelVisibility(isTurning: true);
    }

    private void OnStartCreaterClick(int index, SceneObject pillar)
    {
        if (!Host.ActiveInHierarchy || (uint)index >= (uint)m_ListItems.Length)
            return;
        if (index != _turntable!.CenterIndex) _turntable.TurnTo(index);
        else if (m_ListItems[index].HintToCreate) CreateRoleBtn_MouseLeftButtonUp();
    }
}
