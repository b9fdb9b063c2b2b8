import type { Page } from 'playwright-core';
import type { Backend } from '../backend/core/startBackend.ts';
import type { Person } from '../journeys/openPerson.ts';
import type { MediaServer } from '../sfu/startMediaServer.ts';

/** One line of `npm run measure`. */
export interface Moment {
  name: string;
  /** Milliseconds unless given. */
  unit?: string;
  /** One for each time that it was tried. */
  times: number[];
  /** The least that this machine needs for it. */
  floor: number;
  /** What the median should stay below. */
  target: number;
}

/** What an empty window of the same shell needs on this machine. */
export interface Floors {
  /** From the start of the shell to the first picture. */
  window: number;
  /** From the page to the local backend and back. */
  roundTrip: number;
  /** Between two pictures. */
  frame: number;
}

interface Bench {
  floors: Floors;
  /** Where the application's pages are. */
  pages: string;
  /** Holds the large world. */
  backend: Pick<Backend, 'db' | 'joinedTopics' | 'countRequests' | 'address' | 'publicKey'>;
  readonly mediaServer: MediaServer;
  /** Somebody of the large world, signed in. Close the window in the end. */
  openPerson(): Promise<Person>;
}

/** Every `<name>.measure.ts` in this folder exports one as `measure`. */
export type Measure = (bench: Bench) => Promise<Moment[]>;

export function percentile(times: readonly number[], share: number): number {
  const sorted = times.toSorted((a, b) => a - b);
  return sorted[Math.min(sorted.length - 1, Math.floor(sorted.length * share))] ?? Number.NaN;
}

export const median = (times: readonly number[]) => percentile(times, 0.5);

/** Milliseconds since the epoch at which the page first showed a text or a picture. */
export const firstPicture = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<number>((seen, fail) => {
        setTimeout(() => fail(new Error('The page stays empty.')), 20_000);
        new PerformanceObserver(list => {
          const [paint] = list.getEntriesByName('first-contentful-paint');
          if (paint) seen(performance.timeOrigin + paint.startTime);
        }).observe({ type: 'paint', buffered: true });
      }),
  );

/** Tries something several times, one after the other. */
export async function repeat(times: number, attempt: () => Promise<number>): Promise<number[]> {
  const results: number[] = [];
  while (results.length < times) results.push(await attempt());
  return results;
}
