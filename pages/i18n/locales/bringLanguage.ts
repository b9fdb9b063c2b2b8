import { vi } from 'vitest';
import { ensureLocaleResources } from './localeResources.ts';

/** For tests: goes on once a language is there. People aren't kept waiting as long as a busy machine may take. */
export const bringLanguage = (locale: string, resources = { ensureLocaleResources }) =>
  vi.waitUntil(async () => (await resources.ensureLocaleResources(locale)).loaded, { timeout: 50_000 });
