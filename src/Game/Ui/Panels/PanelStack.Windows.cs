using System.Numerics;

namespace UI;

public sealed partial class PanelStack
{
    /// <summary>Depth range for the windows of this layer. The next layer is above it.</summary>
    private const int DepthRange = 800;

    private const int HomeScreenDepth = WindowManage.startDepth - 10;

    /// <summary>Creates the window that contains the panel.</summary>
    public void AddWindow(RenderTexture? blurred, IPanel panel, SceneObject obj, UIData data)
    {
        var template = Resources.Load<SceneObject>("Prefabs/WindowRoot") ??
            throw new InvalidOperationException("The package has no template Prefabs/WindowRoot. Build the package again.");
        var window = SceneObject.Instantiate(template).GetComponent<WindowRoot>()!;
        window.Host.Name = obj.Name;
        var hasBackground = !data.Has(UIData.UI_MASK_HIDE_BACKGROUND);
        var backdrop = (UIColor?)null;
        if (hasBackground && data.color.A > 0)
        {
            window.m_BackGround.SetActive(true);
            backdrop = window.UIColor;
            backdrop.color = data.color;
            window.BoxCollider.Size = new Vector3(BasePanel.BackgroundSize, BasePanel.BackgroundSize, 0);
        }
        panel.SetBlurBak(blurred, window.Host);
        obj.Transform.SetParent(window.m_Body.Transform, keepWorld: false);
        window.Transform.SetParent(root.Transform, keepWorld: false);
        panel.SetHideOther(data.Has(UIData.UI_MASK_HideOther));
        panel.SetWindowPanel(window.UIPanel);
        if (hasBackground)
            panel.SetBackgroundSprite(backdrop, data.mask & UIData.UI_MASK_FULLSCREEN);
        _zStep = data.zOffset;
        // The home screen stays behind all other windows, also behind those of scripts.
        if (data.define == (int)UIDefine.eHomeUI) Place(window.UIPanel, panel, window.Transform, HomeScreenDepth, startZ);
        else UpdateDepth(window.UIPanel, panel, window.Transform);
    }

    /// <summary>Shows the window of a cached panel again.</summary>
    private void ShowWindow(RenderTexture? blurred, IPanel panel)
    {
        var window = panel.GetWindowPanel()!;
        panel.SetBlurBak(blurred, window.Host);
        window.Host.SetActive(true);
        UpdateDepth(window, panel, window.Transform);
    }

    /// <summary>Puts a window in front of all others in this layer.</summary>
    public void UpdateDepth(UIPanel windowPanel, IPanel panel, Transform window)
    {
        if (GetDepth() >= startDepth + DepthRange) CompactDepths();
        var depth = GetDepth();
        var z = GetZ();
        Place(windowPanel, panel, window, depth, z);
        _depths.Add(new DepthData(depth, z, panel));
    }

    private static void Place(UIPanel windowPanel, IPanel panel, Transform window, int depth, int z)
    {
        windowPanel.depth = depth;
        panel.SetDepth(depth + 1);
        window.LocalPosition = window.LocalPosition with { Z = z };
    }

    /// <summary>Removes the gaps that closed windows have left. Without this the depth would grow until new windows cover all
    /// tooltips.</summary>
    private void CompactDepths()
    {
        var step = Math.Min(_depthStep, DepthRange / (_depths.Count + 1));
        var zStep = _zStep;
        for (var i = 0; i < _depths.Count; i++)
        {
            var panel = _depths[i].ui;
            var depth = startDepth + i * step;
            var z = startZ - i * zStep;
            if (panel.GetWindowPanel().OrNull() is { } window) Place(window, panel, window.Transform, depth, z);
            _depths[i] = new DepthData(depth, z, panel);
        }
    }

    /// <summary>Returns the depth of the next window.</summary>
    public int GetDepth() => _depths.Count == 0 ? startDepth : _depths[^1].depth + _depthStep;

    public int GetZ() => _depths.Count == 0 ? startZ : _depths[^1].z - _zStep;

    public void RemoveDepth(IPanel panel)
    {
        var last = _depths.FindLastIndex(entry => entry.ui == panel);
        if (last >= 0)
            _depths.RemoveAt(last);
    }
}
