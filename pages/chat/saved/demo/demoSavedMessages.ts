/*
 * Keeps the demo's saved messages as one JSON array in the page's local storage, read and written
 * whole on a change.
 */
import { localPageStorage } from '#core/storage/pageStorage.ts';
import type { SavedMessageDetails, SavedMessageItem } from '../savedMessageService.ts';

const storageKey = 'zuvan.savedMessages.demo.v1';

/** The saved messages of the demo data, on this device. The last saved comes first. */
export const demoSavedMessages = {
  list(): SavedMessageItem[] {
    // Anything stored that isn't an array counts as an empty list.
    const stored = localPageStorage.readJson(storageKey);
    return Array.isArray(stored) ? stored : [];
  },
  add(messageId: string, details: SavedMessageDetails): void {
    const items = demoSavedMessages.list();
    // Saving a message again changes nothing: it keeps its place and its first createdAt.
    if (items.some(item => item.messageId === messageId)) return;
    const item = { ...details, id: `saved-${messageId}`, messageId, createdAt: new Date().toISOString() };
    localPageStorage.writeJson(storageKey, [item, ...items]);
  },
  remove(messageId: string): void {
    const others = demoSavedMessages.list().filter(item => item.messageId !== messageId);
    localPageStorage.writeJson(storageKey, others);
  },
};
