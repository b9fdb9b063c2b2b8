/*
 * Chromium's scroll anchoring holds the reader's place while a page changes. These are the two cases in which it holds
 * on to the wrong thing.
 */

/** Who jumps far arrives in a gap. There is no row to hold on to, so the browser takes the whole list until it scrolls. */
export function renewAnchor(scroller: Element) {
  const offset = scroller.scrollTop;
  scroller.scrollTop = offset - Math.sign(offset);
  scroller.scrollTop = offset;
}

/** The row that the view's upper edge cuts, and the first whole one below it. */
export interface CutRow {
  row: Element;
  next: Element;
  height: number;
  top: number;
}

export function findCutRow(rows: HTMLCollection, viewTop: number): CutRow | undefined {
  let [low, high] = [0, rows.length - 1];
  while (low < high) {
    const middle = (low + high) >> 1;
    if (rows[middle]!.getBoundingClientRect().bottom > viewTop) high = middle;
    else low = middle + 1;
  }
  const row = rows[low];
  const next = row?.nextElementSibling;
  if (!next) return undefined;
  const { top, bottom, height } = row.getBoundingClientRect();
  return top < viewTop && bottom > viewTop ? { row, next, height, top } : undefined;
}

/** The browser holds the upper edge of a cut row, though it is out of view: when the row grows, all that is in view moves. */
export function holdBelow({ row, next, height, top }: CutRow, scroller: Element) {
  const now = row.getBoundingClientRect();
  const growth = now.height - height;
  // Even by nothing, a change would end a scrolling that is under way.
  if (growth !== 0 && row.nextElementSibling === next && now.top === top) scroller.scrollTop += growth;
}
