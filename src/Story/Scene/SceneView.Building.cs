using System.Globalization;

namespace QuietPieces.Story;

public sealed partial class SceneView
{
    /// <summary>Builds the scene. Each step may wait a frame, so that a page that still loads goes on moving.</summary>
    public IEnumerator<Wait?> Init(MainStoryResource resource, Action? callback)
    {
        (_resource, _scene) = (resource, resource.Input);
        bool spreads = LoadHelper.SceneViewInitUseEnumerator();
        m_StoryDialogSwitch = MainStoryRepository.IsShowDialog();
        foreach (var control in (ReadOnlySpan<RectTransform>)[backButton.Transform, progressBar.Transform,
            starView.Transform]) control.AnchoredPosition -= new Vector2(0, _Global.SafeTop);
        starView.SetStarCount(StarDataControl.GetStarCount());
        TakeTemplate();
        if (spreads) yield return null;

        ShowBackground();
        if (spreads) yield return null;

        ParseTemplate();
        if (spreads) yield return null;

        foreach (var role in _mainRole)
        {
            role.Owner.Active = true;
            role.TimeScale = 0;
            role.StartingPose = AtRest;
        }

        progressBar.Init(_scene.ActionCount, _scene.FinishedItemCount());
        bool hasBefore = false;
        foreach (var layer in resource.UsedObjectRawDataList)
        {
            hasBefore |= layer.layer.StartsWith(MainStoryResource.PrefixBefore, StringComparison.Ordinal);
            AddLayer(layer);
            if (spreads) yield return null;
        }

        if (!hasBefore) throw new InvalidDataException("Invalid rg resource!");
        InitItemPointPos(resource);
        SetDisplayOrder();
        var orders = _itemOrderCaches.Values.ToList();
        orders.Sort();
        foreach (var order in orders) GroupItems(order);
        if (spreads) yield return null;

        SortParticles();
        // Who belongs to no item stands before them all.
        foreach (var view in _itemViews)
        {
            if (view is { OrderBindId: 0, IsRole: true }) view.TargetObject.SiblingIndex = view.TargetObject.Parent!.Children.Count - 1;
        }

        _guideTargetTime = QelXMaster.GameConfigIntValue("story_action_guide_interval", 23456) / 1000f;
        _isGuideReduceTime = true;
        callback?.Invoke();
    }

    public void InitItemPointPos(MainStoryResource resource)
    {
        pointPosMap.Clear();
        var corner = _sceneImage.Transform.Rect.Min;
        foreach (var layer in resource.UsedObjectRawDataList)
        {
            if (!layer.layer.StartsWith(MainStoryResource.PrefixPoint, StringComparison.Ordinal)) continue;
            var texture = new Vector2(layer.x, resource.OriginalTextureHeight - layer.y);
            var world = Vector2.Transform(corner + texture, _sceneImage.Transform.LocalToWorld);
            var area = Vector2.Transform(world, interactionArea.Transform.WorldToLocal);
            if (!pointPosMap.TryAdd(layer.layer, area)) throw new InvalidDataException($"Invalid rg resource! {layer.layer} Recur");
            MainStoryLog.Log(string.Create(CultureInfo.InvariantCulture,
                $"{layer.layer}; InteractionArea: {texture} => {world} => {area}"));
        }
    }

    /// <summary>A layer's picture at its place.</summary>
    public RawImage NewItemImage(SceneObject itemTemplate, MainStoryResource resource, ObjectRawData rawData)
    {
        var made = itemTemplate.Clone(_sceneImage.Owner);
        made.Name = rawData.layer;
        var image = made.Get<RawImage>()!;
        var rect = made.Transform;
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = Vector2.Zero;
        rect.AnchoredPosition = new Vector2(rawData.x, resource.OriginalTextureHeight - rawData.y - rawData.height);
        rect.SizeDelta = new Vector2(rawData.width, rawData.height);
        image.Texture = resource.ExtraResource?.GetValueOrDefault(rawData.layer);
        image.RaycastTarget = false;
        StoryUtils.SetPivotAndPos(rect, new Vector2(0.5f));
        return itemMap[rawData.layer] = image;
    }

    public void GroupItems(ItemOrder itemOrder)
    {
        var group = _itemRoot.Clone(_sceneImage.Owner);
        group.Name = string.Create(CultureInfo.InvariantCulture, $"g{itemOrder.Order}-{itemOrder.ItemId}");
        group.Get<RawImage>()?.DestroyNow();
        group.Stretch().Transform.Pivot = _sceneImage.Transform.Pivot;
        itemOrder.OrderToParent(group.Transform);
        group.Active = true;
    }

    private void TakeTemplate()
    {
        _sceneObject = StoryUtils.Instantiate(_resource.PrefabRoot, place)!;
        if (!LoadHelper.SceneViewInitActive()) SetCanvasGroupAlpha(0);
        foreach (var child in _sceneObject.Children) child.Active = false;
        _sceneObject.SiblingIndex = 0;
        _sceneImage = _sceneObject.Get<RawImage>()!;
        _itemRoot = _sceneObject.Find("Item")!;
    }

    private void ShowBackground()
    {
        _sceneImage.Transform.LocalScale *= SceneFrame.LeastScale;
        _sceneImage.Transform.SizeDelta = new Vector2(_resource.OriginalTextureWidth, _resource.OriginalTextureHeight);
        // The place reaches out of this, to where the window ends.
        _sceneImage.Enabled = false;
        floatBg.LocalScale = _sceneImage.Transform.LocalScale;
        _ground = SceneGround.Add(_sceneObject, _resource, light);
    }

    private void ParseTemplate()
    {
        var all = new List<RectTransform>();
        Collect(_sceneObject, all);
        foreach (var one in all)
        {
            if (!ItemViewMeta.IsValidIdName(one.Name)) continue;
            one.Owner.Active = false;
            try
            {
                Take(new ItemViewMeta(one.Name, one.Owner));
            }
            catch (FormatException e)
            {
                // One object of an unknown kind doesn't cost the player the scene.
                MainStoryLog.LogFatal(e.Message, e);
            }
        }

        static void Collect(SceneObject at, List<RectTransform> into)
        {
            into.Add(at.Transform);
            foreach (var child in at.Children) Collect(child, into);
        }
    }

    private void Take(ItemViewMeta view)
    {
        _itemViews.Add(view);
        var target = view.TargetObject;
        if (view.IsSpine && target.Get<Puppet>() is { } puppet)
        {
            if (!itemSkeleton.TryGetValue(view.SimpleId, out var side)) itemSkeleton[view.SimpleId] = side = [];
            side.Add(puppet);
            if (view.IsRole) _mainRole.Add(puppet);
            if (view.IsReplaceItem) replacedSkeleton[view.SimpleId] = puppet;
        }
        else if (view.IsParticle && target.Get<Particles>() is { } particles)
        {
            itemParticle[view.SimpleId] = particles;
        }
        else if (view.IsHighlightBackground && target.Get<RawImage>() is { } highlight)
        {
            highlightArray[view.ItemId] = highlight;
        }

        if (view.OrderBindId > 0) GetItemOrder(view.OrderBindId).AddItem(view);
    }

    private void AddLayer(ObjectRawData layer)
    {
        bool Is(string prefix) => layer.layer.StartsWith(prefix, StringComparison.Ordinal);

        int id = layer.GetItemID();
        bool finished = _scene.Components.Exists(a => a.PsdId == id && a.IsFinish);
        if (Is(MainStoryResource.PrefixHighlight))
        {
            if (finished) return;
            var glow = NewItemImage(_itemRoot, _resource, layer);
            glow.Owner.Active = false;
            highlightArray[id] = glow;
            GetItemOrder(id).Highlight = glow.Owner;
            return;
        }

        bool before = Is(MainStoryResource.PrefixBefore);
        if ((before && finished) || (!before && !Is(MainStoryResource.PrefixAfter))) return;
        var image = NewItemImage(_itemRoot, _resource, layer);
        var order = GetItemOrder(id);
        var side = before ? order.ItemBefore : order.ItemAfter;
        side.Add(image.Owner);
        if (before && !_resource.IsClean && Color.TryParse(_scene.SceneRawMeta.Overcast, out var overcast)) image.Color = overcast;
        bool shown = finished || before;
        image.Owner.Active = shown && !replacedSkeleton.ContainsKey(layer.layer);
        RefreshItemEffects(layer.layer, shown);
        if (replacedSkeleton.TryGetValue(layer.layer, out var replacing)) side.Add(replacing.Owner);
        foreach (var puppet in itemSkeleton.GetValueOrDefault(layer.layer) ?? []) side.Add(puppet.Owner);
    }

    private void SetDisplayOrder()
    {
        bool unset = true;
        foreach (var (id, order) in _itemOrderCaches)
        {
            if (_resource.ItemAfter(id).Meta is { } after) order.Order = after.GetLayerOrder();
            unset &= order.Order == 0;
        }

        if (!unset) return;
        foreach (var (id, order) in _itemOrderCaches) order.Order = id;
        MainStoryLog.LogFatal(string.Create(CultureInfo.InvariantCulture, $"Unset order {SceneId}"), null);
    }

    private void SortParticles()
    {
        var all = new List<Particles>();
        foreach (var effect in itemParticle.Values.ToArray()) effect.Owner.GetInChildren(all);
        foreach (var particles in all)
        {
            if (!particles.Owner.ActiveInScene) continue;
            particles.Layer = "Default";
            Data.RgSceneParticleSortingOrderMaxNum = Math.Max(Data.RgSceneParticleSortingOrderMaxNum, particles.Order);
        }
    }
}
