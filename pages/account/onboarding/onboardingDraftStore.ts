import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { normalizeFollowedUserIds } from './normalizeFollowedUserIds.ts';
import type { OnboardingChoices } from './onboardingService.ts';

/** How far somebody has come with their first setup. */
export interface OnboardingDraft extends OnboardingChoices {
  readonly stepIndex: number;
}

const keyOf = (userId: string) => `zuvan.onboarding.draft.v1.${userId}`;

/** Keeps on this device what a person has chosen, so that an interrupted setup goes on where it stopped. */
export const onboardingDraftStore = {
  load(userId: string): OnboardingDraft | undefined {
    const stored = localPageStorage.readJson(keyOf(userId));
    if (!isRecord(stored) || !isRecord(stored.profile)) return undefined;
    return {
      ...(stored as unknown as OnboardingDraft),
      followedUserIds: normalizeFollowedUserIds(stored.followedUserIds),
    };
  },
  save(userId: string, draft: OnboardingDraft): void {
    const followedUserIds = normalizeFollowedUserIds(draft.followedUserIds);
    localPageStorage.writeJson(keyOf(userId), { ...draft, followedUserIds, updatedAt: new Date().toISOString() });
  },
  clear: (userId: string) => void localPageStorage.remove(keyOf(userId)),
};
