import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { openPerson } from '../journeys/openPerson.ts';
import { serveEmptyReactPage } from './emptyReactPage.ts';
import { type Measure, median, repeat } from './measure.ts';

/** From the navigation to the first words, those of the loading view aside. */
async function loadAgain(page: Page): Promise<number> {
  await page.reload({ waitUntil: 'commit' });
  return page.evaluate(
    () =>
      new Promise<number>(seen =>
        new PerformanceObserver(list => {
          const entries = list.getEntries() as (PerformanceEntry & { element: Element | null })[];
          const first = entries.find(({ element }) => element && !element.closest('.app-loading'));
          if (first) seen(first.startTime);
        }).observe({ type: 'largest-contentful-paint', buffered: true }),
      ),
  );
}

export const measure: Measure = async ({ pages }) => {
  const emptyPage = await serveEmptyReactPage();
  const data = mkdtempSync(join(tmpdir(), 'screens-'));
  const empty = await openPerson('empty', emptyPage.address, join(data, 'empty'));
  const stranger = await openPerson('stranger', pages, join(data, 'stranger'));
  // In turns, so that both meet the same machine.
  const floors: number[] = [];
  const times = await repeat(15, async () => {
    floors.push(await loadAgain(empty.page));
    return loadAgain(stranger.page);
  });
  await Promise.all([empty.close(), stranger.close()]);
  emptyPage.stop();
  rmSync(data, { recursive: true });
  const floor = median(floors);
  return [{ name: 'The first screen is there', times, floor, target: 1.5 * floor }];
};
