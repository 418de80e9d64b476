using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace UI;

public sealed partial class UIManager
{
    /// <summary>Opens a panel. It appears at once, or when its bundles are there and the picture behind it is taken.</summary>
    public void OpenUI(int id, params object?[] args)
    {
        if (!Setting.TryGetUIData(id, out var data))
        {
            OBDebug.LogError(id + " not found in UIData Settings 界面没有注册");
            return;
        }
        Open(data, args, null);
    }

    public void OpenUI(UIDefine id, params object?[] args) => OpenUI((int)id, args);

    /// <summary>Opens a panel as soon as the player sees where his hero is.</summary>
    public void OpenAfterMapChange(UIDefine id, params object?[] args)
    {
        PlayZone.GlobalPlayZone!.StartTask(Open());

        IEnumerator Open()
        {
            yield return new WaitUntil(static () => !Global.Data.WaitingForMapChange && !Instance.HidesMessages);
            OpenUI(id, args);
        }
    }

    /// <summary>Opens a panel, and hands it to the action: null when it could not be opened or is no T.</summary>
    public void OpenUIByAction<T>(int id, Action<T?>? action, params object?[] args) where T : class =>
        OpenUIByAction(action, Setting.UIDatas[id], args);

    public void OpenUIByAction<T>(Action<T?>? action, UIData data, params object?[] args) where T : class =>
        Open(data, args, panel => action?.Invoke(panel as T));

    /// <summary>Calls the action with the open panel of the number; when none is open, may open it.</summary>
    public bool Execute<T>(int id, Action<T?>? action, bool openIfClosed, params object?[] args) where T : class
    {
        if (GetStack(Setting.UIDatas[id]).Execute(id, action))
            return true;
        if (openIfClosed)
            OpenUIByAction(id, action, args);
        return openIfClosed;
    }

    /// <summary>The same for the panel that a class is registered for.</summary>
    public bool Execute<T>(Action<T?>? action, bool openIfClosed = false) where T : class =>
        Setting.TryGetUIData(typeof(T), out var data)
            ? Execute(data.define, action, openIfClosed)
            : throw new InvalidOperationException("IPanel Type not find in settings " + typeof(T).FullName);

    public bool TryGetUI<T>([NotNullWhen(true)] out T? panel) where T : class
    {
        panel = Setting.TryGetUIData(typeof(T), out var data) ? GetStack(data).GetPanel<T>(data.define) : null;
        return panel != null;
    }

    private PanelStack GetStack(UIData data) => _stacks[(int)data.layer];

    private void Open(UIData data, object?[]? args, Action<IPanel?>? opened)
    {
        // A panel that is open already keeps its entry: closing the number ends this opening too.
        if (!_requests.TryGetValue(data.define, out var wish))
            _requests[data.define] = wish = new PanelRequest();
        wish.PendingCount++;
        var pause = NewPanelKeyDelay;
        DownloadBundles(data, isThere =>
        {
            if (isThere && IsCurrent(data, wish))
            {
                // Without a screen there is nobody to show it to.
                if (!CaptureBackground(data, Show)) GiveUp();
                return;
            }
            if (IsCurrent(data, wish))
                Super.HintMainText(Global.GetLang("界面下载失败，请检查网络后重试"));
            GiveUp();
            opened?.Invoke(null);
        });

        void Show(RenderTexture? blurred)
        {
            wish.PendingCount--;
            IPanel? panel = null;
            if (IsCurrent(data, wish))
                RunWithKeyDelay(pause, () => panel = GetStack(data).OpenUI(blurred, data.define, args ?? emptyParams));
            else
                ReleaseBlurSceneBackground(blurred);
            opened?.Invoke(panel);
        }

        void GiveUp()
        {
            wish.PendingCount--;
            RemoveRequest(data.define);
        }
    }

    private bool IsCurrent(UIData data, PanelRequest wish) => _requests.GetValueOrDefault(data.define) == wish;

    /// <summary>Goes on when everything that the panel needs is on the disk.</summary>
    private static void DownloadBundles(UIData data, Action<bool> next)
    {
        if (data.Has(UIData.UI_MASK_FORCE_LOCAL))
            OBDebug.Log("直接从包内加载！" + data.panelType.Name);
        else if (GameLoader.Instance.CollectAssetBundle(data.path) is { Count: > 0 } missing)
        {
            Super.ShowUINetWaiting();
            DownloadManager.Instance.DoRequest(missing, isThere =>
            {
                Super.HideUINetWaiting();
                next(isThere);
            }, Context.ResVersion);
            return;
        }
        next(true);
    }

    /// <summary>Goes on with a blurred picture of the screen when the panel wants one; false when there is no screen.</summary>
    private bool CaptureBackground(UIData data, Action<RenderTexture?> next)
    {
        if (!data.Has(UIData.UI_MASK_BlurBak))
        {
            next(null);
            return true;
        }
        RenderTexture? picture = null;
        picture = GetBlurUIBackground(() => next(picture));
        return picture != null;
    }

    /// <summary>A panel could not be opened, or has closed; others of its number may be open still, or on their way.</summary>
    internal void RemoveRequest(int id)
    {
        if (GetIPanelByUIDefine((UIDefine)id) == null && _requests.GetValueOrDefault(id) is { PendingCount: 0 })
            _requests.Remove(id);
    }

    /// <summary>That a panel is to be open, from the first opening of its number until it is closed.</summary>
    private sealed class PanelRequest
    {
        /// <summary>Openings that still wait for a download or a picture.</summary>
        public int PendingCount;
    }
}
