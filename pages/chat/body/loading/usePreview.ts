import { useEffect, useState } from 'react';

interface PreviewSource<Result> {
  /** What is known already, so that a row that comes back shows its card at once. */
  read(url: string): Result | undefined;
  load(url: string): Promise<Result>;
  /** Stands for an answer that fails, or doesn't come in time. */
  readonly unavailable: Result;
}

const patience = 10_000;

/** Cards are asked for before people see them: where there is none, the place that was kept closes out of sight. */
export const previewMargin = 400;

interface PreviewWish {
  /** Until then only what is known already is shown. */
  readonly isWanted: boolean;
  /** How long an address has to stand before it is asked about. */
  readonly delay?: number;
}

/** The answer for an address; undefined while it is awaited. */
export function usePreview<Result>(url: string, source: PreviewSource<Result>, { isWanted, delay = 0 }: PreviewWish) {
  const [answer, setAnswer] = useState<{ readonly url: string; readonly result: Result }>();
  const isKnown = answer?.url === url;
  const kept = isKnown ? undefined : source.read(url);
  if (kept !== undefined) setAnswer({ url, result: kept });

  useEffect(() => {
    if (isKnown || !isWanted) return undefined;
    let isOver = false;
    const settle = (result: Result) => {
      if (!isOver) setAnswer({ url, result });
      end();
    };
    const start = setTimeout(() => source.load(url).then(settle, () => settle(source.unavailable)), delay);
    const limit = setTimeout(() => settle(source.unavailable), patience);
    const end = () => {
      isOver = true;
      clearTimeout(start);
      clearTimeout(limit);
    };
    return end;
  }, [url, isKnown, isWanted, source, delay]);

  return { result: isKnown ? answer.result : kept, retry: () => setAnswer(undefined) };
}
