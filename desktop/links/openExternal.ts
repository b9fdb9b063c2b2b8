/*
 * Hands a normalized web address to the system's browser and returns it. It throws a Refusal
 * instead when the address cannot be normalized or the environment marks the run as automated.
 */
import { shell } from 'electron';
import { normalizeExternalUrl } from '../contract/links/externalUrl.ts';
import { Refusal } from '../exchanges/handlers.ts';
import { timeIpc } from '../health/processHealth.ts';
import { noteSmokeExternalBlock } from '../verification/probes/blockedLinks.ts';

/** Opens a web address in the system's browser. An automated run opens nothing. */
export async function openExternalSafely(value: string): Promise<{ url: string }> {
  const url = normalizeExternalUrl(value);
  if (!url) throw new Refusal('UNSAFE_EXTERNAL_URL');
  const { ZUVAN_RUNTIME_SMOKE, ZUVAN_ISOLATED_LOCAL_BUILD } = process.env;
  if (ZUVAN_RUNTIME_SMOKE === '1') noteSmokeExternalBlock(url);
  // Both flags refuse only after the address check, so a bad address still gives
  // UNSAFE_EXTERNAL_URL.
  if (ZUVAN_RUNTIME_SMOKE === '1' || ZUVAN_ISOLATED_LOCAL_BUILD === '1') throw new Refusal('EXTERNAL_URL_CANCELLED');
  await timeIpc('external_link', () => shell.openExternal(url));
  return { url };
}
