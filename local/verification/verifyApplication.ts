import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { startSmallWorld } from '../backend/world/startSmallWorld.ts';
import { freePort } from '../shell/freePort.ts';
import { startHost } from '../shell/startHost.ts';
import { findDifferences } from './findDifferences.ts';
import { verificationPort } from './findObstacle.ts';
import { createFixture } from './fixtureWorld.ts';
import { planRuns, type Run } from './runs.ts';

/** No run takes two minutes on a quiet machine. */
const patience = 600_000;

/**
 * Has the packed application look at itself in each of its ways, at a backend of its own. Answers what isn't as it
 * should be. With `keep`, reports and pictures stay there.
 */
export async function verifyApplication(application: string, keep?: string): Promise<string[]> {
  const folder = keep ?? mkdtempSync(join(tmpdir(), 'verification-'));
  const fixtures = [1, 2].map(createFixture);
  const world = await startSmallWorld({ seeds: fixtures.map(fixture => fixture.world), port: verificationPort });
  const { data } = await world.ada.auth.getSession();
  const target = {
    url: world.address,
    anonKey: world.publicKey,
    peerToken: data.session?.access_token ?? '',
    nobody: `http://127.0.0.1:${await freePort(0)}`,
  };
  const [first = [], second = []] = fixtures.map(fixture => planRuns(target, fixture));
  /** What a busy machine was too slow for passes when it is tried again. */
  async function lookTwice(run: Run, again = run): Promise<string[]> {
    const faults = await look(run, application, folder);
    if (!faults.length) return faults;
    console.log([`"${run.name}" is tried again, because of this:`, ...faults].join('\n'));
    return look(again, application, folder);
  }
  try {
    // The longest runs beside all others.
    const [online, ...others] = first.map((run, at) => () => lookTwice(run, second[at]));
    const rest = (async () => {
      const faults: string[] = [];
      for (const run of others) faults.push(...(await run()));
      return faults;
    })();
    return (await Promise.all([online?.() ?? [], rest])).flat();
  } finally {
    await world.stop();
    if (!keep) rmSync(folder, { recursive: true, force: true });
  }
}

async function look({ name, profile, report, environment, expected }: Run, application: string, folder: string) {
  const userData = join(folder, profile);
  rmSync(userData, { recursive: true, force: true });
  mkdirSync(userData, { recursive: true });
  const host = startHost(join(application, 'dist/desktop/main.js'), {
    userData,
    unseen: true,
    silent: true,
    packaged: true,
    // Where most people install it, and the host keeps sign-ins.
    platform: 'win32',
    environment: { ZUVAN_USER_DATA_DIR: userData, ...environment },
  });
  let printed = '';
  for (const stream of [host.process.stdout, host.process.stderr]) stream?.on('data', part => (printed += part));
  const impatience = setTimeout(() => host.process.kill('SIGKILL'), patience);
  const code = await host.ended;
  clearTimeout(impatience);
  const file = join(userData, report);
  if (!existsSync(file)) return [`${name}: ended with code ${code} and without a report\n${printed}`];
  return findDifferences(expected, JSON.parse(readFileSync(file, 'utf8')), name);
}
