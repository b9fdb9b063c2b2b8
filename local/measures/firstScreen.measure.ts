import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import type { Page } from 'playwright-core';
import { openPerson } from '../journeys/openPerson.ts';
import { serveEmptyReactPage } from './emptyReactPage.ts';
import { type Measure, median, repeat } from './measure.ts';
import { serveStill } from './serveStill.ts';

interface FirstScreen {
  /** From the navigation to the first words, those of the loading view aside. */
  time: number;
  /** The scripts that had arrived by then. */
  scripts: string[];
}

async function loadAgain(page: Page): Promise<FirstScreen> {
  // At a start no page stands there before: its picture would be drawn and taken down while the new one is drawn.
  await page.evaluate(async () => {
    document.body.replaceChildren();
    for (let frame = 0; frame < 4; frame++) await new Promise(requestAnimationFrame);
  });
  await page.reload({ waitUntil: 'commit' });
  return page.evaluate(
    () =>
      new Promise<FirstScreen>(seen =>
        new PerformanceObserver(list => {
          const entries = list.getEntries() as (PerformanceEntry & { element: Element | null })[];
          const first = entries.find(({ element }) => element && !element.closest('.shell-startup-wait'));
          if (!first) return;
          const time = first.startTime;
          const loaded = performance
            .getEntriesByType('resource')
            .filter(({ startTime, duration }) => startTime + duration <= time);
          seen({ time, scripts: loaded.map(({ name }) => name).filter(name => name.endsWith('.js')) });
        }).observe({ type: 'largest-contentful-paint', buffered: true }),
      ),
  );
}

/** In kB, as a server would send them. */
async function weigh(scripts: string[]): Promise<number> {
  const sizes = [...new Set(scripts)].map(
    async script => gzipSync(await (await fetch(script)).arrayBuffer()).length / 1000,
  );
  return (await Promise.all(sizes)).reduce((sum, size) => sum + size, 0);
}

export const measure: Measure = async ({ pages }) => {
  const emptyPage = await serveEmptyReactPage();
  const data = mkdtempSync(join(tmpdir(), 'screens-'));
  const empty = await openPerson('empty', emptyPage.address, join(data, 'empty'));
  const stranger = await openPerson('stranger', pages, join(data, 'stranger'));
  // The computer is known by now, so the script that says so needn't hold up the page: the product has none.
  await stranger.page.getByRole('button', { name: 'Sign in', exact: true }).waitFor();
  const question = stranger.page.waitForRequest(/get_public_schema_compatibility/);
  await stranger.page.goto(pages);
  await stranger.page.getByRole('button', { name: 'Sign in', exact: true }).waitFor();
  const stillPage = await serveStill(stranger.page, await question);
  const still = await openPerson('still', stillPage.address, join(data, 'still'));
  // In turns, so that both meet the same machine.
  const floors: number[] = [];
  const times = await repeat(15, async () => {
    floors.push((await loadAgain(still.page)).time);
    return (await loadAgain(stranger.page)).time;
  });
  const [least, chunk] = await Promise.all(
    [empty, stranger].map(async ({ page }) => weigh((await loadAgain(page)).scripts)),
  );
  await Promise.all([empty.close(), still.close(), stranger.close()]);
  emptyPage.stop();
  stillPage.stop();
  rmSync(data, { recursive: true });
  const floor = median(floors);
  return [
    { name: 'The first screen is there', times, floor, target: 1.5 * floor },
    { name: 'First chunk', unit: 'kB', times: [chunk!], floor: least!, target: 250 },
  ];
};
