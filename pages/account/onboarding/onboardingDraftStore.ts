import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { normalizeFollowedUserIds } from './normalizeFollowedUserIds.ts';
import type { OnboardingCompletion } from './onboardingService.ts';

/** How far somebody has come with their first setup. The theme isn't in it: the settings keep that. */
export interface OnboardingDraft extends Omit<OnboardingCompletion, 'theme'> {
  readonly stepIndex: number;
  /** What they joined last on the way: there they begin, unless they chose something else. */
  readonly joinedCommunity?: { readonly id: string; readonly name: string } | undefined;
}

const startChoices = ['createCommunity', 'joinInvite', 'mentionFeed'] as const;
const keyOf = (userId: string) => `zuvan.onboarding.draft.v1.${userId}`;
const finishedKey = 'zuvan.onboarding.finished.v1.';
const finishedKeyOf = (userId: string) => finishedKey + userId;

/** Keeps on this device what a person has chosen, so that an interrupted setup goes on where it stopped. */
export const onboardingDraftStore = {
  load(userId: string): OnboardingDraft | undefined {
    const stored = localPageStorage.readJson(keyOf(userId));
    if (!isRecord(stored) || !isRecord(stored.profile)) return undefined;
    const { stepIndex, approvedStage, startChoice, profile } = stored;
    return {
      ...(stored as unknown as OnboardingDraft),
      // The steps of earlier versions were others.
      stepIndex: !approvedStage && Number.isInteger(stepIndex) ? Number(stepIndex) : 0,
      profile: {
        displayName: String(profile.displayName ?? ''),
        username: String(profile.username ?? ''),
        statusText: String(profile.statusText ?? ''),
      },
      startChoice: startChoices.find(choice => choice === startChoice) ?? 'mentionFeed',
      followedUserIds: normalizeFollowedUserIds(stored.followedUserIds),
    };
  },
  save(userId: string, draft: OnboardingDraft): void {
    const followedUserIds = normalizeFollowedUserIds(draft.followedUserIds);
    localPageStorage.writeJson(keyOf(userId), { ...draft, followedUserIds, updatedAt: new Date().toISOString() });
  },
  clear: (userId: string) => void localPageStorage.remove(keyOf(userId)),
  /** From then on no start has to ask the backend about it. */
  finish(userId: string): void {
    localPageStorage.remove(keyOf(userId));
    localPageStorage.writeJson(finishedKeyOf(userId), true);
  },
  hasFinished: (userId: string) => localPageStorage.readJson(finishedKeyOf(userId)) === true,
  hasAnybodyFinished: (): boolean => localPageStorage.keys().some(key => key.startsWith(finishedKey)),
};
