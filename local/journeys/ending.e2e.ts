import { execFileSync, spawn } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';

interface Running {
  id: number;
  parent: number;
  command: string;
}

/** Without those that have ended and only wait for their parent to notice. */
function runningProcesses(): Running[] {
  const lines = execFileSync('ps', ['-eo', 'pid=,ppid=,stat=,args='], { encoding: 'utf8' }).trim().split('\n');
  return lines.flatMap(line => {
    const [id, parent, state = '', ...command] = line.trim().split(/\s+/);
    return state.startsWith('Z') ? [] : { id: Number(id), parent: Number(parent), command: command.join(' ') };
  });
}

function startedBy(id: number, all = runningProcesses()): Running[] {
  return all.filter(({ parent }) => parent === id).flatMap(child => [child, ...startedBy(child.id, all)]);
}

test.for<[ending: string, end: (npm: number) => void]>([
  ['Ctrl+C', npm => process.kill(-npm, 'SIGINT')],
  ['SIGTERM to npm', npm => process.kill(npm, 'SIGTERM')],
  ['SIGKILL to npm', npm => process.kill(npm, 'SIGKILL')],
])('%s leaves no process of `npm start` behind', async ([, end]) => {
  const data = mkdtempSync(join(tmpdir(), 'start-'));
  const npm = spawn('npm', ['start', '--', '--data', data], { detached: true, stdio: 'ignore' }).pid!;
  let started: Running[] = [];
  const left = () => runningProcesses().filter(({ id }) => started.some(process => process.id === id));
  try {
    await vi.waitFor(
      () => {
        started = startedBy(npm);
        expect(started.some(({ command }) => command.includes('--type=renderer'))).toBe(true);
      },
      { timeout: 20_000 },
    );
    end(npm);
    await expect.poll(left, { timeout: 10_000 }).toEqual([]);
  } finally {
    for (const { id } of left()) process.kill(id, 'SIGKILL');
    rmSync(data, { recursive: true });
  }
});
