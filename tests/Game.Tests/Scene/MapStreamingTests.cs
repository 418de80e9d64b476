using Dawnmere.Engine;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Map objects that are loaded around the leader.</summary>
public sealed class MapStreamingTests : IDisposable
{
    private const string SceneXml = "<Object name='scene'><Object name='woods'/></Object>", SlicesXml = """
        <Object name='sliceArea'><SliceTree>
          <sliceArea>
            <SliceArea x='1' y='0'><datas><SliceTransform name='well'/><SliceTransform name='crate' sliceType='SLICE_PREVIEW'
                prefabName='crate' localPosition='25,0,5'/></datas></SliceArea>
            <SliceArea x='2' y='1'><datas><SliceTransform name='leaf' layer='9'><parent><SliceTransform name='branch'
                parentPath='scene/woods' enable='false'/></parent></SliceTransform></datas></SliceArea>
            <SliceArea x='5' y='5'><datas><SliceTransform name='far'/></datas></SliceArea>
          </sliceArea>
          <slicePlants><SliceTransform sliceType='SLICE_PLANT' prefabName='crate' name='plant'/><SliceTransform name='nest'><parent>
              <SliceTransform sliceType='SLICE_PLANT' prefabName='none' name='nothing'/></parent></SliceTransform></slicePlants>
        </SliceTree></Object>
        """;

    private readonly Bundle _bundle =
        Bundle.Open(BundleWriter.Write([("scene.prefab", Bytes(SceneXml)), ("sliceArea.prefab", Bytes(SlicesXml)),
            ("crate.prefab", Bytes("<Object name='box'/>"))]), "moor")!;

    public void Dispose()
    {
        SliceManager.UnLoad();
        World.Clear(survivorsToo: true);
        _bundle.Unload(withLoadedAssets: true);
    }

    [Fact]
    public void Map_objects_load_one_per_frame_from_the_leaders_square_on()
    {
        World.Clear(survivorsToo: true);
        SliceManager.PlayerMove(new(25, 0, 5)); // ignored, because no map is loaded
        var isShown = false;
        for (var loading = SliceManager.LoadScene(_bundle, () => isShown = true); loading.MoveNext();) Assert.False(isShown);
        Assert.True(isShown);
        SliceManager.PlayerMove(new(25, 0, 5));
        var loadedObjects = new List<string>();
        for (var i = 0; i < 7; i++)
        {
            GameLoop.Step(0.01);
            if (i == 2) SliceManager.PlayerMove(new(26, 0, 6));
            loadedObjects.Add(string.Join(' ', new[] { "crate", "well", "leaf", "plant", "far" }
                .Where(static name => SceneObject.Find(name, includeInactive: true) != null)));
        }
        Assert.Equal(["crate", "crate well", "crate well leaf", "crate well leaf", "crate well leaf plant"], loadedObjects.Take(5));
        Assert.Equal(loadedObjects[4], loadedObjects[6]);
        Assert.NotNull(SceneObject.Find("scene/crate/box(Clone)"));
        Assert.NotNull(SceneObject.Find("scene/nest"));
        var branch = SceneObject.Find("scene/woods/branch", includeInactive: true)!;
        Assert.Equal((false, 9, "leaf"), (branch.ActiveSelf, branch.Layer, branch.Transform.GetChild(0).Name));
    }

    [Fact]
    public void Preview_object_is_replaced_by_its_template()
    {
        World.Clear(survivorsToo: true);
        var place = new SceneObject("place") { Layer = 9 };
        _ = new SceneObject("sketch", place);
        place.AddComponent(new SlicePreview { m_Prefab = _bundle.Load<SceneObject>("crate") });
        Assert.Equal((1, "box(Clone)", 9),
            (place.Transform.ChildCount, place.Transform.GetChild(0).Name, place.Transform.GetChild(0).Host.Layer));
    }

    private static byte[] Bytes(string text) => System.Text.Encoding.UTF8.GetBytes(text);
}
