import './Skeleton.css';

interface SkeletonProps {
  /** What is awaited: messages, rows of a table, cards with a picture, which lie in one lane or fill the page, numbers. */
  shape?: 'row' | 'message' | 'line' | 'card' | 'cards' | 'stats' | undefined;
  rows?: number | undefined;
}

/** Holds the place of rows that are loading. It waits a moment before it shows, as most of them come sooner. */
export const Skeleton = ({ shape = 'row', rows = 3 }: SkeletonProps) => (
  <div className="ui-placeholder" data-shape={shape} aria-hidden="true">
    {Array.from({ length: rows }, (_, row) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the rows are all alike
      <div key={row}>
        <i />
        <span>
          <i />
          <i />
          <i />
        </span>
      </div>
    ))}
  </div>
);
