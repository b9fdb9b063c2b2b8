import type { SupabaseClient } from '@supabase/supabase-js';
import { readByIds } from '#core/backend/bulkReads.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { followProfiles } from '#core/realtime/followProfiles.ts';
import { reuseKnown } from '#core/state/changeRecords.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { kept } from '#shell/kernel/kept.ts';
import { createMediaReader } from './mediaReader.ts';
import { isOlder, type ProfileMediaRecord, type ProfileMediaSnapshot } from './mediaRecord.ts';

/** Everybody's picture, cover, names and verification, as the signed-in person may see them. */
export interface ProfileMediaStore {
  getSnapshot(userId: string): ProfileMediaSnapshot;
  /** Also asks for what isn't known yet. */
  subscribe(userId: string, listener: () => void): () => void;
  /** Asks for nothing: for what stands beside somebody's face, which does. */
  overhear(userId: string, listener: () => void): () => void;
  /** Answers what is known while its addresses hold, and asks otherwise. Undefined when nobody answers. */
  resolve(userId: string): Promise<ProfileMediaRecord | undefined>;
  /** Asks again because something has changed. What was known shows until the answer is there. */
  refresh(userId: string): Promise<ProfileMediaRecord | undefined>;
  /** Keeps up with what people change. */
  start(): (() => void) | undefined;
}

interface Reading {
  /** Somebody waits for the answer itself, not only for a picture on the screen. */
  isAwaited: boolean;
  hasBegun: boolean;
  answer?: Promise<ProfileMediaRecord | undefined>;
}

interface Entry {
  readonly listeners: Set<() => void>;
  readonly overhearing: Set<() => void>;
  snapshot: ProfileMediaSnapshot;
  freshUntil: number;
  reading?: Reading | undefined;
}

const unknown: ProfileMediaSnapshot = { state: 'idle', record: null };
/** In milliseconds: nobody is told when somebody isn't verified any more, and people write with them for hours. */
const verificationPause = 600_000;
/** More people than anybody sees in a while. */
const mostKept = 1_000;

export function createProfileMediaStore(backend: ServiceBackend, clock = Date.now): ProfileMediaStore {
  const { getClient, requests } = backend;
  const read = createMediaReader(backend, clock);
  const entries = new Map<string, Entry>();

  function entryOf(userId: string): Entry {
    const known = entries.get(userId);
    if (known) return known;
    for (const [id, { listeners, overhearing, reading }] of entries) {
      if (entries.size < mostKept) break;
      if (!listeners.size && !overhearing.size && !reading) entries.delete(id);
    }
    const entry: Entry = { listeners: new Set(), overhearing: new Set(), snapshot: unknown, freshUntil: 0 };
    entries.set(userId, entry);
    return entry;
  }

  function show(entry: Entry, snapshot: ProfileMediaSnapshot): void {
    const { state, record } = entry.snapshot;
    if (state === snapshot.state && record === snapshot.record) return;
    entry.snapshot = snapshot;
    for (const tell of [...entry.listeners, ...entry.overhearing]) tell();
  }

  async function load(userId: string, entry: Entry, reading: Reading): Promise<ProfileMediaRecord | undefined> {
    const answer = await read(userId, () => {
      reading.hasBegun = true;
      return reading.isAwaited || entry.listeners.size > 0;
    });
    // What was asked before the last change may not know of it.
    if (entry.reading !== reading) return entry.reading?.answer ?? entry.snapshot.record ?? undefined;
    entry.reading = undefined;
    const { record } = entry.snapshot;
    if (!answer?.ok) {
      show(entry, { state: answer ? 'error' : record ? 'ready' : 'idle', record });
      return undefined;
    }
    const next = record && isOlder(answer.data.record, record) ? record : answer.data.record;
    entry.freshUntil = answer.data.freshUntil;
    show(entry, { state: 'ready', record: reuseKnown(record, next) });
    return entry.snapshot.record ?? undefined;
  }

  function ask(userId: string, isAwaited: boolean): Promise<ProfileMediaRecord | undefined> {
    // Webhooks and other authors that are nobody have no id of an account.
    if (!isUuid(userId) || !getClient()) return Promise.resolve(undefined);
    const entry = entryOf(userId);
    const reading: Reading = { isAwaited, hasBegun: false };
    entry.reading = reading;
    reading.answer = load(userId, entry, reading);
    show(entry, { state: 'loading', record: entry.snapshot.record });
    return reading.answer;
  }

  function resolve(userId: string, isAwaited: boolean): Promise<ProfileMediaRecord | undefined> {
    const { reading, snapshot, freshUntil } = entryOf(userId);
    if (reading?.answer) {
      reading.isAwaited ||= isAwaited;
      return reading.answer;
    }
    return snapshot.record && freshUntil > clock() ? Promise.resolve(snapshot.record) : ask(userId, isAwaited);
  }

  function refresh(userId: string, isAwaited: boolean): Promise<ProfileMediaRecord | undefined> {
    const reading = entries.get(userId)?.reading;
    return reading && !reading.hasBegun ? resolve(userId, isAwaited) : ask(userId, isAwaited);
  }

  /** Who isn't on the screen is asked for when they are. */
  function refreshIfShown(userId: string, entry: Entry): void {
    entry.freshUntil = 0;
    if (entry.listeners.size) void refresh(userId, false);
  }

  /** Who comes and goes has changed nothing else, which the answer on its way tells too. */
  async function noteChange(userId: string, entry: Entry, changedAt: number | undefined): Promise<void> {
    await entry.reading?.answer;
    if (changedAt !== Date.parse(entry.snapshot.record?.updatedAt ?? '')) refreshIfShown(userId, entry);
  }

  function onProfileChange({ id, updated_at }: Readonly<Record<string, unknown>>): void {
    const userId = String(id);
    requests.invalidatePrefix(`profile-domain:${userId}`);
    const entry = entries.get(userId);
    if (entry) void noteChange(userId, entry, Date.parse(String(updated_at)));
  }

  /** Whom nobody could be asked about without a connection. */
  function askAgain(): void {
    for (const [userId, entry] of entries) if (entry.snapshot.state === 'error') refreshIfShown(userId, entry);
  }

  function lookAtVerified(): void {
    for (const [userId, entry] of entries) if (entry.snapshot.record?.verification.type) refreshIfShown(userId, entry);
  }

  /** After a time without news: one question tells who has changed something meanwhile. */
  async function catchUp(client: SupabaseClient): Promise<void> {
    const asked = [...entries].filter(([, { snapshot, reading }]) => snapshot.record || reading);
    const { data } = await readByIds<{ id: string; updated_at: string }>(
      asked.map(([userId]) => userId),
      ids => client.from('profiles').select('id, updated_at').in('id', ids),
    );
    const changes = new Map(data.map(row => [row.id, Date.parse(row.updated_at)]));
    for (const [userId, entry] of asked) void noteChange(userId, entry, changes.get(userId));
  }

  return {
    getSnapshot: userId => entries.get(userId)?.snapshot ?? unknown,
    subscribe(userId, listener) {
      const { listeners } = entryOf(userId);
      listeners.add(listener);
      void resolve(userId, false);
      return () => void listeners.delete(listener);
    },
    overhear(userId, listener) {
      const { overhearing } = entryOf(userId);
      overhearing.add(listener);
      return () => void overhearing.delete(listener);
    },
    resolve: userId => resolve(userId, true),
    refresh: userId => refresh(userId, true),
    start() {
      const client = getClient();
      if (!client) return undefined;
      const refreshAll = () => {
        requests.invalidatePrefix('profile-domain:');
        for (const [userId, entry] of entries) refreshIfShown(userId, entry);
      };
      globalThis.addEventListener?.('zuvan:blocks-changed', refreshAll);
      const looking = setInterval(lookAtVerified, verificationPause);
      const leave = followProfiles(client, {
        onChange: onProfileChange,
        onJoined(isReturn) {
          askAgain();
          if (isReturn) void catchUp(client);
        },
      });
      return () => {
        globalThis.removeEventListener?.('zuvan:blocks-changed', refreshAll);
        clearInterval(looking);
        leave();
      };
    },
  };
}

export const profileMediaStore = kept('profileMediaStore', () => createProfileMediaStore(serviceBackend));
