import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { runPowerShell } from './runPowerShell.ts';

const limits = { timeout: 30_000, longestOutput: 100 };
let folder: string;

/** A script of this system plays PowerShell: it runs what it is asked to. */
function install(path: string, script: string) {
  const program = join(folder, path);
  mkdirSync(dirname(program), { recursive: true });
  writeFileSync(program, `#!/bin/sh\n${script}`, { mode: 0o755 });
}

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'windows-'));
  vi.stubEnv('SystemRoot', folder);
  install('System32/WindowsPowerShell/v1.0/powershell.exe', 'exec sh -c "$(echo "$6" | tail -n +2)"');
});

afterEach(() => {
  vi.unstubAllEnvs();
  rmSync(folder, { recursive: true });
});

test('answers what the script prints', async () => {
  expect(await runPowerShell('echo "  Şarkı: $TITLE"', limits, { TITLE: 'Öykü' })).toBe('Şarkı: Öykü');
});

test.each([
  ['fails', 'exit 1'],
  ['takes too long', 'exec sleep 30'],
  ['prints too much', 'seq 100'],
])('fails when the script %s', async (_, script) => {
  await expect(runPowerShell(script, { ...limits, timeout: 200 })).rejects.toThrow();
});

test('never runs a program that only has the name', async () => {
  install('powershell.exe', 'echo mine');
  vi.stubEnv('PATH', `${folder}:${process.env.PATH}`);
  expect(await runPowerShell('echo yours', limits)).toBe('yours');
  vi.stubEnv('SystemRoot', '.');
  await expect(runPowerShell('echo yours', limits)).rejects.toThrow('Windows does not say where it is.');
});
