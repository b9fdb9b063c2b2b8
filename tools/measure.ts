import { globSync, mkdtempSync, rmSync } from 'node:fs';
import { availableParallelism, loadavg, tmpdir } from 'node:os';
import { basename, join, resolve } from 'node:path';
import { loadModules } from '../local/backend/core/loadModules.ts';
import { startBackend } from '../local/backend/core/startBackend.ts';
import { largeWorld } from '../local/backend/world/largeWorld.ts';
import { password, people } from '../local/backend/world/people.ts';
import { openPerson } from '../local/journeys/openPerson.ts';
import { signIn } from '../local/journeys/signIn.ts';
import { crowdedMeeting } from '../local/measures/crowdedMeeting.ts';
import { type Measure, type Moment, median, percentile } from '../local/measures/measure.ts';
import { measuredStream } from '../local/measures/measuredStream.ts';
import { measureFloors } from '../local/measures/measureFloors.ts';
import { startMediaServer } from '../local/sfu/startMediaServer.ts';
import { servePages } from '../local/shell/servePages.ts';
import { build } from './build.ts';

/** `npm run measure -- window` takes only the files whose names contain that. */
const wanted = process.argv[2] ?? '';
const files = globSync('local/measures/*.measure.ts').filter(file => basename(file).includes(wanted));
if (!files.length) {
  console.error(`No measure has "${wanted}" in its name.`);
  process.exit(2);
}

await build();
const mediaServer = await startMediaServer({ figures: { ...crowdedMeeting, ...measuredStream } });
const modules = [...(await loadModules('local/backend/modules')), largeWorld];
const backend = await startBackend({ modules, mediaServer });
const { address: pages } = await servePages({ backend: backend.address, mediaServer: mediaServer.url });
const data = mkdtempSync(join(tmpdir(), 'measure-'));
process.once('exit', () => rmSync(data, { recursive: true }));

const floors = await measureFloors(backend.address);
const bench = {
  floors,
  pages,
  backend,
  mediaServer,
  async openPerson() {
    const [{ name, email } = { name: '', email: '' }] = people;
    const person = await openPerson(name, pages, mkdtempSync(join(data, 'person-')));
    await signIn(person.page, backend, { email, password });
    return person;
  },
};

const write = (value: number, unit: string) => `${Number(value.toFixed(value < 100 ? 1 : 0))} ${unit}`;
const columns = ({ name, unit = 'ms', times, floor, target }: Moment) => [
  name,
  write(median(times), unit),
  write(percentile(times, 0.95), unit),
  write(floor, unit),
  floor ? (median(times) / floor).toFixed(1) : '',
  write(target, unit),
  median(times) <= target ? '' : 'missed',
];

const moments: Moment[] = [];
for (const file of files.sort()) {
  const { measure }: { measure: Measure } = await import(resolve(file));
  moments.push(...(await measure(bench)));
}
const table = [['', 'median', '95 %', 'floor', 'ratio', 'target', ''], ...moments.map(columns)];
for (const [name = '', ...figures] of table) {
  console.log(name.padEnd(36), ...figures.map(figure => figure.padStart(9)));
}
if (loadavg()[0]! > availableParallelism() / 2) console.log('This machine was busy: the figures are too high.');
process.exit();
