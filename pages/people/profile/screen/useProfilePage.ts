import { useEffect } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import { useLookRegularly } from '#core/loading/useLookRegularly.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { followRows } from '#core/realtime/followRows.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useNewestNotice } from '#notifications/inbox/useNewestNotice.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { Shell } from '#shell/kernel/shell.ts';
import { badgeProgressService, type RewardProgressItem } from '../../badges/badgeProgress.ts';
import type { ProfileBadgeSet } from '../../badges/badgeSet.ts';
import { profileBadgeService } from '../../badges/profileBadgeService.ts';
import { useProfileChange } from '../../media/useProfileChange.ts';
import { memberProfileLoader } from '../../members/memberProfileLoader.ts';
import { applyProjection } from '../../privacy/applyProjection.ts';
import type { MemberProfile } from '../../records/memberProfile.ts';
import { useRelation } from '../../relations/relation.ts';
import { chosenAudiences } from '../chosenAudiences.ts';
import { type ProfileActivityCardSet, profileCardService } from '../profileCards.ts';
import type { ProfileScreenContext } from '../profileContext.ts';
import { type ProfileCommunityEntry, profileScreenService } from '../profileScreenService.ts';
import { useGonePhotos } from './useGonePhotos.ts';

interface ProfilePageData {
  readonly context: ProfileScreenContext;
  /** Missing of people with whom there is nothing to share. */
  readonly shown?: {
    readonly profile: MemberProfile;
    /** Missing when they couldn't be read, like the badges: the rest is worth seeing without them. */
    readonly cards: ProfileActivityCardSet | undefined;
    readonly badges: ProfileBadgeSet | undefined;
    /** Only the owner's own. Missing when it couldn't be read. */
    readonly progress: readonly RewardProgressItem[] | undefined;
  };
}

/** What of a page may be closed to the viewer at any time. The profile is missing where nothing of it is shown. */
type Seen = Pick<ProfilePageData, 'context'> & { readonly profile?: MemberProfile };

async function readSeen(shell: Shell, member: WorkspaceMember): Promise<ServiceResult<Seen>> {
  const { userId } = member;
  const viewerUserId = shell.userId;
  const [context, profile, communities] = await Promise.all([
    profileScreenService.readContext(userId),
    memberProfileLoader.load({ member, viewerUserId, followedUserIds: [] }),
    userId === viewerUserId ? undefined : profileScreenService.listCommunities(userId),
  ]);
  if (!context.ok) return context;
  if (context.data.state === 'blocked' || context.data.state === 'unavailable') {
    return { ok: true, data: { context: context.data } };
  }
  if (!profile.ok) return profile;
  const seen = applyProjection(profile.data, profile.data.privacy);
  const shown = communities ? leaveOutHidden(shell, seen, communities.ok ? communities.data : undefined) : seen;
  return { ok: true, data: { context: context.data, profile: shown } };
}

async function readPage(shell: Shell, member: WorkspaceMember): Promise<ServiceResult<ProfilePageData>> {
  const { userId } = member;
  const isOwn = userId === shell.userId;
  const [seen, cards, badges, progress] = await Promise.all([
    readSeen(shell, member),
    profileCardService.readProfileActivityCards(userId, isOwn),
    profileBadgeService.read(userId),
    isOwn ? badgeProgressService.read() : undefined,
  ]);
  if (!seen.ok) return seen;
  const { context, profile } = seen.data;
  if (!profile) return { ok: true, data: { context } };
  const shown = {
    profile,
    cards: cards.ok ? cards.data : undefined,
    badges: badges.ok ? badges.data : undefined,
    progress: progress?.ok === false ? undefined : (progress?.data ?? []),
  };
  return { ok: true, data: { context, shown } };
}

/** What somebody wrote names no community that they don't show, unless the viewer is in it too. */
function leaveOutHidden(
  { use }: Shell,
  profile: MemberProfile,
  communities: readonly ProfileCommunityEntry[] | undefined,
): MemberProfile {
  const isKnown = (id: string) =>
    communities?.some(({ community_id, featured }) => featured && community_id === id) ||
    use(communityStore).find(id)?.currentUserMembershipUserId;
  return {
    ...profile,
    communities,
    activities: profile.activities.filter(({ communityId: id }) => !id || isKnown(id)),
  };
}

/** To be compared. */
function listSeen({ context: { state, followRequest }, profile }: Seen): string {
  const { privacy, communities, activities, media } = profile ?? {};
  return JSON.stringify([state, followRequest, privacy, communities, activities, media?.map(({ id }) => id)]);
}

function showTo(data: ProfilePageData, chosen: ProfileActivityCardSet['cards']): ProfilePageData {
  const { shown } = data;
  if (!shown?.cards) return data;
  const cards = { ...shown.cards, cards: { ...shown.cards.cards, ...chosen } };
  return { ...data, shown: { ...shown, cards } };
}

/** Between two looks whether the viewer may still see all of it, in milliseconds. */
const lookPause = 30_000;

/** Somebody's page as it is at this moment: what they hide is gone while one looks at it. */
export function useProfilePage(person: WorkspaceMember): Loaded<ProfilePageData> {
  const shell = useShell();
  const { userId: ownId, use } = shell;
  const { userId } = person;
  const page = useLoaded(userId, () => readPage(shell, person));
  const { reload, update } = page;
  useGonePhotos(page.data?.shown?.profile.media);

  useProfileChange(userId, reload);
  const choices = use(chosenAudiences);
  useEffect(() => {
    if (userId !== ownId) return;
    return choices.add(chosen => update(data => showTo(data, chosen)));
  }, [userId, ownId, choices, update]);
  useEffect(() => {
    const hear = (event: Event) => {
      if (event instanceof CustomEvent && event.detail === userId) reload();
    };
    window.addEventListener('zuvan:profile-badges-changed', hear);
    return () => window.removeEventListener('zuvan:profile-badges-changed', hear);
  }, [userId, reload]);
  useEffect(() => {
    const followers = { table: 'user_follows', column: 'followed_id', id: userId, topic: 'followers' };
    return followRows(serviceBackend.getClient(), followers, () => reload());
  }, [userId, reload]);

  // Who asks and who was let in is told in notices; what the viewer changes elsewhere shows in their relation.
  const { isBlocked, isFollowed, friendship } = useRelation(userId);
  const notice = useNewestNotice(({ context }) => userId === ownId || context.userId === userId);
  useReloadAfter(`${isBlocked} ${isFollowed} ${friendship} ${notice}`, reload);

  // Nobody tells those who are no longer let in, or what was taken back where they read it.
  async function look() {
    // Owners see all of it.
    if (!page.data || userId === ownId) return;
    const now = await readSeen(shell, person);
    if (now.ok && listSeen(now.data) !== listSeen({ ...page.data, ...page.data.shown })) reload();
  }
  useLookRegularly(look, lookPause);

  const isWaiting = page.state === 'there' && ['pending', 'approved'].includes(page.data.context.followRequest ?? '');
  useEffect(() => {
    if (!isWaiting) return;
    window.addEventListener('focus', reload);
    return () => window.removeEventListener('focus', reload);
  }, [isWaiting, reload]);
  return page;
}
