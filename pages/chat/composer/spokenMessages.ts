import type { PageStorage } from '#core/storage/pageStorage.ts';
import { createPersonalFiles } from '#core/storage/personalFiles.ts';
import { createPersonalStorage } from '#core/storage/personalStorage.ts';

interface Spoken {
  /** Where it is to be sent, and nowhere else. */
  readonly place: string;
  readonly name: string;
}

interface Held {
  readonly id: string;
  readonly place: string;
  /** Another window may have it. */
  letGo(): void;
}

export const spokenKey = 'zuvan.spokenMessages.v1';

/**
 * What somebody has spoken and not sent yet, for the time after a restart. One window has it at a time, as two would send it
 * twice: the next one gets it once that is closed.
 */
export function createSpokenMessages(userId: string, storage: PageStorage) {
  const own = createPersonalStorage(userId, storage);
  const onDevice = createPersonalFiles(userId);
  const held = new Map<File, Held>();
  let hasEnded = false;
  let storing: Promise<unknown> | undefined;
  const read = () => own.read(spokenKey) as Record<string, Spoken>;

  function hold(file: File, id: string, place: string): Promise<void> {
    const { promise, resolve: letGo } = Promise.withResolvers<void>();
    held.set(file, { id, place, letGo });
    // Whose sign-in ends while they speak finds it after the next one.
    if (hasEnded) letGo();
    return promise;
  }

  function add(file: File, place: string): void {
    const id = crypto.randomUUID();
    const isOver = hold(file, id, place);
    void navigator.locks.request(id, () => isOver);
    own.write(spokenKey, { ...read(), [id]: { place, name: file.name } });
    storing = onDevice.write(id, file);
  }

  function remove(id: string): void {
    const { [id]: _, ...others } = read();
    own.write(spokenKey, others);
    void onDevice.remove(id);
  }

  return {
    has: (place: string): boolean => Object.values(read()).some(one => one.place === place),
    /** Until the last one would also survive the end of this window. */
    untilStored: async (): Promise<void> => void (await storing),
    /** These are all that wait in this place now. */
    keep(place: string, files: readonly File[]): void {
      for (const file of files) if (!held.has(file)) add(file, place);
      for (const [file, one] of held) {
        if (one.place !== place || files.includes(file)) continue;
        held.delete(file);
        remove(one.id);
        one.letGo();
      }
    },
    /** Gives back what was spoken for this place, each as soon as no other window has it. */
    restore(place: string, giveBack: (file: File) => void): void {
      for (const [id, { place: meant, name }] of Object.entries(read())) {
        if (meant !== place) continue;
        void navigator.locks.request(id, async () => {
          const content = id in read() ? await onDevice.read(id) : undefined;
          if (hasEnded) return;
          if (!content) return remove(id);
          const file = new File([content], name, { type: content.type });
          const isOver = hold(file, id, place);
          giveBack(file);
          await isOver;
        });
      }
    },
    /** Until the answer is called. Then all of it stays on the device, for the next window. */
    start(): () => void {
      hasEnded = false;
      return () => {
        hasEnded = true;
        for (const { letGo } of held.values()) letGo();
        held.clear();
      };
    },
  };
}
