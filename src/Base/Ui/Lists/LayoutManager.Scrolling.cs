namespace QuietPieces.Base.Ui;

/// <summary>Items come and go while the list moves.</summary>
public partial class LayoutManager
{
    /// <summary>An item is added when less than this is left outside the window …</summary>
    private const float ThresholdNew = 10;

    /// <summary>… and goes when it is this far outside, so that nothing comes and goes over and over.</summary>
    private const float ThresholdRemove = 200;

    /// <summary>A row that is this far above its window may hang down into it, as the way to the settings does.</summary>
    private const float Hanging = 180;
    private float _last;

    public void ScrollListen(Vector2 pos)
    {
        int count = Adapter.GetItemCount();
        if (listEndInd >= count)
        {
            // The list has become shorter without a word.
            ScrollToAnchoredPosition(Content.AnchoredPosition, true);
        }

        if (count == 0) return;
        float at = At;
        if (at >= _last) MoveOn(at, count);
        else MoveBack(at, count);
        _last = at;
    }

    private void MoveOn(float at, int count)
    {
        while (listShowItem.Count > 0 && SizeOf(listShowItem[0]) is var size && at - _viewStartPos - size > ThresholdRemove)
        {
            _viewStartPos += size;
            Release(0);
            listStartInd++;
        }

        // A list that scrolls down keeps one more item ready below its window.
        float ahead = ScrollHorizontal ? OffsetStart : listShowItem.Count > 0 ? SizeOf(listShowItem[^1]) : 0;
        FillWindow(at, count, ahead);
    }

    private void MoveBack(float at, int count)
    {
        while (at > 0 && listShowItem.Count > 0 && SizeOf(listShowItem[^1]) is var size && _viewEndPos - at - ViewSize - size > ThresholdRemove)
        {
            _viewEndPos -= size;
            Release(listShowItem.Count - 1);
            listEndInd--;
            UpdateContentSize(0);
        }

        FillWindow(at, count, 0);
    }

    /// <summary>At both ends: a list that was built anew while it moved may lack what it has passed already.</summary>
    private void FillWindow(float at, int count, float ahead)
    {
        while (_viewEndPos - (at + ViewSize + ahead) < ThresholdNew && listEndInd < count - 1)
        {
            AddBehind();
            UpdateContentSize(0);
        }

        while (at - _viewStartPos < (ScrollHorizontal ? ThresholdNew : Hanging) && listStartInd > 0) AddBefore();
    }

    private void Release(int shown)
    {
        var holder = listShowItem[shown];
        listShowItem.RemoveAt(shown);
        if (holder.ShouldDisable()) _itemPool.disableItem(holder);
        else PutBackCachedHolders(holder);
    }
}
