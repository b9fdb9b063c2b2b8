/*
 * Walks through eight views forty times and counts now and then what the window still holds: heap,
 * event listeners, timers and joined topics. Each count starts from the same view and after a
 * garbage collection, so that differences come from what was left behind. The first count is the
 * floor, and the last three are held against it. Timers can be counted only because a script wraps
 * the timer functions before the page's own code runs.
 */
import type { Page } from 'playwright-core';
import type { Measure, Moment } from './measure.ts';

/** As often as somebody looks around in a long evening. */
const rounds = 40;
const quarter = rounds / 4;
const views = ['feed', 'dm', 'communities', 'discover', 'events', 'live', 'clips', 'friends'];

interface Possessions {
  /** MB that pages hold after a cleaning. */
  readonly memory: number;
  readonly listeners: number;
  readonly timers: number;
  readonly topics: number;
}

/** What a window holds after a whole evening, beside what it held after the first quarter of it. */
export const measure: Measure = async ({ openPerson, backend }) => {
  const { page, close } = await openPerson();
  // An init script takes effect at the next navigation, so the reload has to follow.
  await page.addInitScript(countTimers);
  await page.reload();
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Performance.enable');

  async function count(): Promise<Possessions> {
    await page.locator('[data-nav-key="feed"]').click();
    // What was left closes a moment later.
    await page.waitForTimeout(5_000);
    // Without this the heap would include garbage that merely hadn't been collected yet.
    await devTools.send('HeapProfiler.collectGarbage');
    const { metrics } = await devTools.send('Performance.getMetrics');
    const metric = (wanted: string) => metrics.find(({ name }) => name === wanted)!.value;
    return {
      memory: metric('JSHeapUsedSize') / 1e6,
      listeners: metric('JSEventListeners'),
      timers: await page.evaluate(() => (globalThis as unknown as { timers: Set<number> }).timers.size),
      topics: backend.joinedTopics().length,
    };
  }

  const counts: Possessions[] = [];
  for (let round = 1; round <= rounds; round++) {
    for (const view of views) await lookAt(page, view);
    // Counts after rounds 10, 15, 20 and so on up to 40, seven in all. The earlier rounds let the
    // window load its code and fill its caches.
    if (round >= quarter && round % 5 === 0) counts.push(await count());
  }
  await close();

  const [first] = counts;
  // These are the counts after rounds 30, 35 and 40. If the first one found 200 listeners, the
  // median of these should stay below 220.
  const last = counts.slice(-3);
  const row = (name: string, unit: string, key: keyof Possessions): Moment => ({
    name: `After an evening: ${name}`,
    unit,
    times: last.map(held => held[key]),
    floor: first![key],
    // Caches fill up a little longer.
    target: 1.1 * first![key],
  });
  return [
    row('memory', 'MB', 'memory'),
    row('listeners', '', 'listeners'),
    row('timers', '', 'timers'),
    row('topics', '', 'topics'),
  ];
};

async function lookAt(page: Page, view: string): Promise<void> {
  await page.locator(`[data-nav-key="${view}"]`).click();
  await page.waitForTimeout(250);
}

/** Runs in the page, before anything else does. */
function countTimers() {
  const timers = new Set<number>();
  Object.assign(globalThis, { timers });
  // The originals are kept before they are replaced; otherwise the wrappers would call themselves.
  const { setTimeout: later, setInterval: often, clearTimeout: forget } = window;
  // One function serves both kinds, since browsers number timeouts and intervals from the same
  // pool and let either call clear either.
  const stop = (id?: number) => {
    timers.delete(id!);
    forget(id);
  };
  Object.assign(window, {
    setTimeout(work: () => void, pause?: number, ...rest: unknown[]) {
      const id = later(() => {
        // A timeout is over once it fires, so it leaves the set before its work runs, even if that
        // work throws. An interval stays until it is cleared.
        timers.delete(id);
        work.call(window, ...(rest as []));
      }, pause);
      timers.add(id);
      return id;
    },
    setInterval(work: () => void, pause?: number) {
      const id = often(work, pause);
      timers.add(id);
      return id;
    },
    clearTimeout: stop,
    clearInterval: stop,
  });
}
