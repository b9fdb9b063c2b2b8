import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { ApplicationDraft } from './applicationDraft.ts';

const keyOf = (userId: string) => `zuvan.publisher-application.v1:${userId}`;

/** What somebody has written in their last application. They may be asked for more, and the backend needn't hand it back. */
export const sentApplication = {
  remember(userId: string, { bio, company }: ApplicationDraft): void {
    localPageStorage.writeJson(keyOf(userId), { bio, company });
  },
  read(userId: string): Pick<ApplicationDraft, 'bio' | 'company'> {
    const stored = localPageStorage.readJson(keyOf(userId));
    const { bio, company } = isRecord(stored) ? stored : {};
    return { bio: typeof bio === 'string' ? bio : '', company: typeof company === 'string' ? company : '' };
  },
};
