import { serverClock } from '#core/backend/serverClock.ts';
import { createPersonalFiles } from '#core/storage/personalFiles.ts';
import { createPersonalStorage } from '#core/storage/personalStorage.ts';
import { parseDate } from '#core/values/parseDate.ts';
import { kept } from '#shell/kernel/kept.ts';
import { type EventDraft, emptyEventDraft } from './eventDraft.ts';

interface UnfinishedEvent {
  readonly draft: EventDraft;
  /** How far they had come. */
  readonly step: number;
}

const storageKey = 'zuvan.eventDraft.v1';
const coverId = 'event-cover';
const scheduleStep = 1;

/** The event that somebody has begun to plan. It survives a closed window and a restart, and goes when they sign out. */
export const unfinishedEvent = kept('unfinishedEvent', ({ userId }) => {
  const own = createPersonalStorage(userId);
  const files = createPersonalFiles(userId);
  let cover: EventDraft['cover'] = null;
  const read = () => own.read(storageKey) as { draft?: Record<string, unknown>; step?: number; coverName?: string };

  function clear(): void {
    own.write(storageKey, {});
    cover = null;
    void files.remove(coverId);
  }
  return {
    read(): UnfinishedEvent | undefined {
      const { draft, step = 0 } = read();
      const start = parseDate(draft?.start);
      if (!start) return undefined;
      const end = parseDate(draft?.end);
      const empty = emptyEventDraft();
      // What has passed meanwhile begins with the next hour, and takes as long.
      const delay = start.getTime() < serverClock.now() ? empty.start.getTime() - start.getTime() : 0;
      const move = (date: Date) => new Date(date.getTime() + delay);
      return {
        draft: { ...empty, ...draft, start: move(start), end: end ? move(end) : null },
        // Nobody has chosen that time: it is asked for again.
        step: delay ? Math.min(step, scheduleStep) : step,
      };
    },

    /** A picture takes a moment longer. */
    async readCover(): Promise<File | undefined> {
      const { coverName } = read();
      const stored = coverName ? await files.read(coverId) : undefined;
      if (!stored || !coverName) return undefined;
      const file = new File([stored], coverName, { type: stored.type });
      cover = file;
      return file;
    },

    /** Without a word there is nothing to keep. */
    keep(draft: EventDraft, step: number): void {
      const { title, shortDescription, description } = draft;
      if (![title, shortDescription, description].some(text => text.trim())) {
        clear();
        return;
      }
      const chosen = draft.cover instanceof File ? draft.cover : undefined;
      own.write(storageKey, { draft: { ...draft, cover: null }, step, ...(chosen && { coverName: chosen.name }) });
      if (chosen && chosen !== cover) void files.write(coverId, chosen);
      cover = draft.cover;
    },

    clear,
  };
});
