import { type ComponentProps, type MouseEvent, useEffect, useRef, useState } from 'react';

type OnClick = ComponentProps<'button'>['onClick'];

/** What is done before anybody could wonder needs no sign. */
const unnoticed = 120;

/**
 * A button whose `onClick` answers a promise does nothing more until that is settled, and says so when it takes a while.
 * `busy` is for work that others began.
 */
export function useBusyWork(onClick: OnClick, busy: boolean | undefined) {
  const isWorking = useRef(false);
  const [isShown, setShown] = useState(false);
  const sign = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(sign.current), []);

  function click(event: MouseEvent<HTMLButtonElement>) {
    if (busy || isWorking.current) return event.preventDefault();
    const work: unknown = onClick?.(event);
    if (work instanceof Promise) void wait(work);
  }
  async function wait(work: Promise<unknown>) {
    isWorking.current = true;
    sign.current = setTimeout(setShown, unnoticed, true);
    try {
      await work;
    } finally {
      clearTimeout(sign.current);
      isWorking.current = false;
      setShown(false);
    }
  }
  return { isBusy: busy || isShown || undefined, click };
}
