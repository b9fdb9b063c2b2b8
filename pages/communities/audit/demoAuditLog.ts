import { demoUserId } from '#core/demo/mockMembers.ts';
import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import type { AuditLogEntry } from './auditEntry.ts';
import { normalizeAuditEntry } from './auditEntry.ts';

const storageKey = 'zuvan.communityAuditLog.v1';
const mostKept = 1000;

export interface DemoAuditLog {
  append(entry: Omit<AuditLogEntry, 'id' | 'actorId' | 'createdAt'>): void;
  /** The newest first. */
  list(communityId: string): readonly AuditLogEntry[];
}

/** What is done to the communities of the demo. Only this device knows of it. */
export function createDemoAuditLog(storage: PageStorage): DemoAuditLog {
  const read = () => {
    const stored = storage.readJson(storageKey);
    return Array.isArray(stored) ? (stored as AuditLogEntry[]) : [];
  };
  return {
    append(entry) {
      const who = { id: `audit-${crypto.randomUUID()}`, actorId: demoUserId, createdAt: new Date().toISOString() };
      storage.writeJson(storageKey, [normalizeAuditEntry({ ...entry, ...who }), ...read()].slice(0, mostKept));
    },
    list: communityId => read().filter(entry => entry.communityId === communityId),
  };
}

export const demoAuditLog = createDemoAuditLog(localPageStorage);
