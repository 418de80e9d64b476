namespace UI;

public sealed partial class PanelStack
{
    private readonly HashSet<IPanel> _closing = [];

    /// <summary>Closes all panels with this number.</summary>
    public void CloseUIById(int id)
    {
        if (_logics.Remove(id, out var logic))
            CloseAllOf(logic);
    }

    /// <summary>Closes a single panel, after its closing animation. Returns false if it is not open in this layer.</summary>
    public bool CloseUIByObj(SceneObject obj)
    {
        foreach (var logic in _logics.Values)
            foreach (var panel in logic.GetPanels())
            {
                if (panel.GetObj() != obj)
                    continue;
                var wait = panel.GetAnimationTime();
                if (wait < 0.001f)
                    CloseUIByObj(panel, logic);
                else if (_closing.Add(panel))
                    Matrix.TaskManager.DelayTime(() => CloseUIByObj(panel, logic), wait);
                return true;
            }
        return false;
    }

    public void CloseUIByObj(IPanel panel, ILogic logic)
    {
        _closing.Remove(panel);
        // The panel may have been closed by its number during the closing animation.
        if (logic.GetPanels().Contains(panel))
            Close(panel, logic);
    }

    /// <summary>Closes everything except panels with one number and those that stay open during a map change.</summary>
    public void CloseAllOthers(UIDefine kept) => CloseAllExcept(id => id == kept || SurvivesMapChange(id));

    public void CloseAll() => CloseAllExcept(static _ => false);

    /// <summary>Closes and destroys everything, including cached panels.</summary>
    public void DestroyAll()
    {
        CloseAll();
        foreach (var cachedPanels in _cache.Values)
            foreach (var panel in cachedPanels)
                if (panel.GetObj().Exists())
                    try
                    {
                        panel.OnExit();
                    }
                    catch (Exception error)
                    {
                        OBDebug.LogError($"Cached panel {panel.GetPanelId()} failed to exit: {error}");
                    }
                    finally
                    {
                        Destroy(panel);
                    }
        _cache.Clear();
    }

    /// <summary>Destroys the cached panels with this number.</summary>
    public void DestoryCacheUI(int id)
    {
        if (_cache.Remove(id, out var cachedPanels))
            foreach (var panel in cachedPanels)
                Destroy(panel);
    }

    private static bool SurvivesMapChange(UIDefine id) => id is UIDefine.eGetGoodsHintPart or UIDefine.eGetAttrHintPart or
        UIDefine.SystemWizardPartOB or UIDefine.eSystemHelpPart or UIDefine.eAutoFindRoadHint or UIDefine.ShowLvUpEffectPart or
        UIDefine.eLoadingMap or UIDefine.CommonFuBenBattleResult or UIDefine.eSystemSettingPart or
        UIDefine.eSendRedEnvelopPart;

    private void CloseAllExcept(Func<UIDefine, bool> isKept)
    {
        foreach (var id in _logics.Keys.ToArray())
            if (!isKept((UIDefine)id))
                CloseUIById(id);
    }

    /// <summary>Closes the latest panel first, in a loop, because a panel may close others when it exits.</summary>
    private void CloseAllOf(ILogic logic)
    {
        while (logic.GetPanels() is [.., var last])
            Close(last, logic);
    }

    private void Close(IPanel panel, ILogic logic)
    {
        logic.RemovePanel(panel);
        _closing.Remove(panel);
        SafeInvoke.Run(panel.Exit);
        RemoveTopPanels(panel);
        RemoveDepth(panel);
        Manager.Suppression.Refresh();
        var id = (int)panel.GetPanelId();
        DestroyPanel(panel, setting.UIDatas[id], id);
    }

    /// <summary>Puts a closed panel into the cache if its type is cached, else destroys it.</summary>
    public void DestroyPanel(IPanel panel, UIData data, int id)
    {
        Manager.RemoveRequest(id);
        if (!data.Has(UIData.UI_MASK_CACHE))
        {
            Destroy(panel);
            return;
        }
        if (!_cache.TryGetValue(id, out var cachedPanels))
            _cache[id] = cachedPanels = [];
        cachedPanels.Enqueue(panel);
        UIManager.GetWindow(panel)?.SetActive(false);
    }

    /// <summary>Removes a panel from the list of open panels, and shows the panels that only this one has covered.</summary>
    public void RemoveTopPanels(IPanel panel)
    {
        Manager.AllPanels.Remove(panel);
        Manager.Suppression.Uncover(panel);
    }

    private static void Destroy(IPanel panel)
    {
        var window = UIManager.GetWindow(panel);
        GameLoader.Instance.UnLoad(panel.GetObj());
        EngineObject.Destroy(window);
    }
}
