interface Row {
  readonly id: string;
}

/** A run of rows, both ends included; `last` lies before `first` when there are none. */
export interface RowSpan {
  readonly first: number;
  readonly last: number;
}

/** Where the rows of a long list lie. A row that was never seen counts with the estimate. */
export class RowPlaces {
  readonly rows: readonly Row[];
  readonly #estimate: number;
  readonly #heights: Float64Array;
  /** The top edge of each row and, at the end, the height of them all. */
  readonly #tops: Float64Array;
  /** The tops up to this row are right; the others are reckoned when somebody asks. */
  #settled = 0;

  /** So many rows at either end are those of the list before. Most changes touch only a few rows in between. */
  #head = 0;
  #tail = 0;

  /** Takes over from `before` what is known of the same rows, wherever they lie now. */
  constructor(rows: readonly Row[], estimate: number, before?: RowPlaces) {
    this.rows = rows;
    this.#estimate = estimate;
    this.#heights = new Float64Array(rows.length).fill(estimate);
    this.#tops = new Float64Array(rows.length + 1);
    if (before) this.#takeOver(before);
  }

  #takeOver(before: RowPlaces) {
    const old = before.rows;
    const now = this.rows;
    const shorter = Math.min(old.length, now.length);
    let head = 0;
    while (head < shorter && old[head]!.id === now[head]!.id) head++;
    let tail = 0;
    while (tail < shorter - head && old[old.length - 1 - tail]!.id === now[now.length - 1 - tail]!.id) tail++;
    this.#head = head;
    this.#tail = tail;

    this.#heights.set(before.#heights.subarray(0, head));
    this.#heights.set(before.#heights.subarray(old.length - tail), now.length - tail);
    const moved = new Map<string, number>();
    for (let row = head; row < old.length - tail; row++) {
      const height = before.#heights[row]!;
      if (height !== before.#estimate) moved.set(old[row]!.id, height);
    }
    if (moved.size === 0) return;
    for (let row = head; row < now.length - tail; row++) {
      this.#heights[row] = moved.get(now[row]!.id) ?? this.#heights[row]!;
    }
  }

  measure(row: number, height: number) {
    if (this.#heights[row] === height) return;
    this.#heights[row] = height;
    this.#settled = Math.min(this.#settled, row);
  }

  top(row: number): number {
    for (; this.#settled < row; this.#settled++) {
      this.#tops[this.#settled + 1] = this.#tops[this.#settled]! + this.#heights[this.#settled]!;
    }
    return this.#tops[row]!;
  }

  /** The row that covers this distance from the list's top; beyond the ends, the first or the last. */
  rowAt(distance: number): number {
    this.top(this.rows.length);
    let [low, high] = [0, this.rows.length - 1];
    while (low < high) {
      const middle = (low + high + 1) >> 1;
      if (this.#tops[middle]! <= distance) low = middle;
      else high = middle - 1;
    }
    return low;
  }

  /** The rows that lie, in whole or in part, between two distances from the list's top. */
  span(from: number, to: number): RowSpan {
    return { first: this.rowAt(from), last: Math.min(this.rowAt(to), this.rows.length - 1) };
  }

  /** The same with as many rows around it as make `least`. */
  widen({ first, last }: RowSpan, least: number): RowSpan {
    const end = this.rows.length - 1;
    const missing = Math.max(0, least - (last - first + 1));
    const before = Math.min(first, Math.max(Math.ceil(missing / 2), missing - (end - last)));
    return { first: first - before, last: Math.min(end, last + missing - before) };
  }

  /**
   * The rows that were `span` in the list before this one: what is on screen may not vanish while the list changes.
   */
  follow(span: RowSpan, before: RowPlaces): RowSpan {
    const old = before.rows;
    const now = this.rows;
    const places: number[] = [];
    for (let row = span.first; row <= span.last; row++) {
      if (row < this.#head) places.push(row);
      else if (row >= old.length - this.#tail) places.push(row + now.length - old.length);
      else places.push(now.findIndex(({ id }) => id === old[row]!.id));
    }
    const left = places.filter(row => row >= 0);
    const end = now.length - 1;
    if (left.length === 0) return { first: Math.max(0, Math.min(span.first, end)), last: Math.min(span.last, end) };
    const last = Math.max(...left);
    // What is said next shows at once where the end was in view. Of many rows most may lie out of view: those wait.
    const next = span.last === old.length - 1 ? last + 1 : last;
    return { first: Math.min(...left), last: Math.min(next, end) };
  }

  /** These rows in order, each with the height of the rows that are missing before it. */
  withGaps(rows: Iterable<number>): { row: number; gap: number }[] {
    let end = 0;
    return [...new Set(rows)]
      .sort((a, b) => a - b)
      .map(row => {
        const gap = this.top(row) - end;
        end = this.top(row + 1);
        return { row, gap };
      });
  }
}
