import { isRecord } from '#core/values/isRecord.ts';
import type {
  ApplicationNews,
  ApplicationProgram,
  CampaignReviewNews,
  LocalNotificationCopy,
  MembershipEvent,
  NotificationItem,
  PlannedEventNews,
  ProductReviewNews,
} from '../notificationItem.ts';
import { readChannelNotice } from './readChannelNotice.ts';

/** A row of the table `notifications`. A backend that has not been brought up to date lacks the last columns. */
export interface NotificationRecord {
  id: string;
  category: NotificationItem['category'];
  title: string;
  preview: string;
  actor_id: string | null;
  context_kind: string;
  context_label: string;
  community_id: string | null;
  channel_id: string | null;
  message_id: string | null;
  user_id: string | null;
  created_at: string;
  read_at: string | null;
  podcast_episode_id?: string | null;
  meeting_room_id?: string | null;
  meeting_session_id?: string | null;
  meeting_starts_at?: string | null;
  deep_link?: string | null;
  source_event_id?: string | null;
  resource_id?: string | null;
  safe_metadata?: unknown;
}

const appealAnswer = /^moderation-appeal-(accepted|denied):/;
const friendEvent = /^desktop:friend_request_(received|accepted):/;
const liveEvent = /^live-started:/;
const writtenEvent = /^(announcement|channel-message):/;
const followRequestEvent = /^follow-(request|approved):/;
const plannedEvent = /^event-(invited|requested|admitted|moved|relocated|cancelled|reminder|begins):/;
const membershipEvent =
  /^membership-(requested|joined|reported|accepted|declined|owned|promoted|timedOut|removed|banned|unbanned):/;
const applicationEvent =
  /^application-(creator|partner|business)-(asked|renew|approved|declined|offered|agreed|written):/;
const productReview = /^product-review-(approved|requires_changes|rejected|suspended):/;
const businessReview = /^(category|profile)-review-(approved|rejected):/;
const campaignReview = /^campaign-review-(approved|requires_changes|rejected):/;
const teamRole = /^business-role-(changed|removed):/;
const missedCall = /^(call|group-call|room-ring):/;
const rewardEvent = /^reward\.(granted|revoked):([\da-f-]{36})$/i;
/** Names the invitation, which opens for nobody but the person invited. */
const secretInviteEvent = /^secret-community-invite:([\w-]{8,64})$/;
const waitingResult = /^meeting-waiting-result:[\da-f-]{36}:(admitted|denied|expired|cancelled)$/i;
const waitingRequest = /^meeting-waiting-request:[\da-f-]{36}:[\da-f-]{36}$/i;

export function mapNotificationRow(row: NotificationRecord): NotificationItem {
  const source = row.source_event_id ?? '';
  const friend = friendEvent.exec(source)?.[1];
  const rewardGrantId = rewardEvent.exec(source)?.[2];
  const written = writtenEvent.exec(source)?.[1];
  const secretInvite = row.category === 'system' ? secretInviteEvent.exec(source)?.[1] : undefined;
  const deepLink = secretInvite ? `zuvan://invite/${secretInvite}` : row.deep_link;
  const localCopy = secretInvite
    ? ({ kind: 'secretInvite', community: row.context_label } as const)
    : findCopy(row, source);
  return {
    id: row.id,
    category: row.category,
    title: row.title,
    preview: row.preview,
    ...(localCopy && { localCopy }),
    ...(rewardGrantId && { rewardGrantId }),
    ...(friend === 'received' && row.resource_id && { friendRequestId: row.resource_id }),
    ...(friend && { preferenceCategory: friend === 'received' ? 'friend_request' : 'friend_acceptance' }),
    ...(liveEvent.test(source) && { preferenceCategory: 'followed_user_live' }),
    ...(written && { preferenceCategory: written === 'announcement' ? 'community_announcement' : 'message' }),
    createdAt: row.created_at,
    ...(row.read_at && { readAt: row.read_at }),
    ...(row.actor_id && { actorId: row.actor_id }),
    context: {
      kind: row.context_kind,
      label: row.context_label,
      ...(row.community_id && { communityId: row.community_id }),
      ...(row.channel_id && { channelId: row.channel_id }),
      ...(row.message_id && { messageId: row.message_id }),
      ...(row.podcast_episode_id && { podcastEpisodeId: row.podcast_episode_id }),
      ...(row.meeting_room_id && { meetingRoomId: row.meeting_room_id }),
      ...(row.meeting_session_id && { meetingSessionId: row.meeting_session_id }),
      ...(row.meeting_starts_at && { meetingStartsAt: row.meeting_starts_at }),
      ...(deepLink && { deepLink }),
      ...(row.user_id && { userId: row.user_id }),
    },
  };
}

function findCopy(row: NotificationRecord, source: string): LocalNotificationCopy | undefined {
  const { title, context_label: label } = row;
  const channelNotice = readChannelNotice(source, row.safe_metadata, label);
  if (channelNotice) return channelNotice;
  const reward = rewardEvent.exec(source);
  if (reward) return { kind: 'reward', rule: label, revoked: reward[1] === 'revoked' };
  const friend = friendEvent.exec(source)?.[1];
  if (friend) return { kind: 'friend', event: friend === 'received' ? 'requested' : 'accepted', actor: title };
  if (missedCall.test(source)) {
    const conversationId = source.startsWith('call:') ? (row.resource_id ?? undefined) : undefined;
    const isVideo = row.preview === 'Missed video call';
    return { kind: 'missedCall', isVideo, about: title, place: label, conversationId };
  }
  if (liveEvent.test(source)) return { kind: 'live', actor: title, stream: row.preview };
  if (source.startsWith('social-follow:')) return { kind: 'follow', actor: title };
  if (source.startsWith('gift-thanks:')) return { kind: 'giftThanks', actor: title, words: row.preview };
  if (source.startsWith('business-team-invited:')) return { kind: 'businessInvitation', actor: title, business: label };
  if (source.startsWith('product-question:') && row.resource_id) {
    const { preview: product, resource_id: organizationId } = row;
    return { kind: 'productQuestion', actor: title, product, business: label, organizationId };
  }
  const followRequest = followRequestEvent.exec(source)?.[1];
  if (followRequest) {
    return { kind: 'followRequest', event: followRequest === 'request' ? 'requested' : 'approved', actor: title };
  }
  const membership = membershipEvent.exec(source)?.[1] as MembershipEvent | undefined;
  if (membership) {
    const { until, reason } = isRecord(row.safe_metadata) ? row.safe_metadata : {};
    return {
      kind: 'membership',
      event: membership,
      about: title,
      ...(typeof until === 'string' && { until }),
      ...(typeof reason === 'string' && { reason }),
    };
  }
  const [, program, news] = applicationEvent.exec(source) ?? [];
  if (program) return { kind: 'application', program: program as ApplicationProgram, event: news as ApplicationNews };
  const outcome = appealAnswer.exec(source)?.[1] as 'accepted' | 'denied' | undefined;
  if (outcome) return { kind: 'moderationAppeal', outcome };
  if (source.startsWith('moderation-hidden:')) return { kind: 'hiddenText', text: row.preview, place: title };
  if (source.startsWith('price-dropped:')) {
    const { amount_minor: amountMinor, currency } = isRecord(row.safe_metadata) ? row.safe_metadata : {};
    if (typeof amountMinor !== 'number' || typeof currency !== 'string') return undefined;
    return { kind: 'priceDrop', product: title, business: label, amountMinor, currency };
  }
  const decision = productReview.exec(source)?.[1] as ProductReviewNews | undefined;
  const { organization_id: organizationId } = isRecord(row.safe_metadata) ? row.safe_metadata : {};
  if (decision && row.resource_id && typeof organizationId === 'string') {
    return { kind: 'productReview', event: decision, product: title, productId: row.resource_id, organizationId };
  }
  const role = teamRole.exec(source)?.[1] as 'changed' | 'removed' | undefined;
  if (role && typeof organizationId === 'string') {
    return { kind: 'businessRole', event: role, business: title, organizationId };
  }
  const [, subject, judged] = businessReview.exec(source) ?? [];
  if (subject && typeof organizationId === 'string') {
    const kind = subject === 'category' ? 'categoryReview' : 'profileReview';
    return { kind, event: judged as 'approved' | 'rejected', business: title, organizationId };
  }
  const campaignNews = campaignReview.exec(source)?.[1] as CampaignReviewNews | undefined;
  if (campaignNews && typeof organizationId === 'string') {
    return { kind: 'campaignReview', event: campaignNews, campaign: title, organizationId };
  }
  if (row.category !== 'event') return undefined;
  const planned = plannedEvent.exec(source)?.[1] as PlannedEventNews | undefined;
  const { starts_at: startsAt, time_zone: timeZone, venue } = isRecord(row.safe_metadata) ? row.safe_metadata : {};
  if (planned && typeof startsAt === 'string') {
    const where = { ...(typeof venue === 'string' && { venue }), ...(typeof timeZone === 'string' && { timeZone }) };
    return { kind: 'plannedEvent', event: planned, title, startsAt, place: label, ...where };
  }
  const result = waitingResult.exec(source)?.[1]?.toLowerCase();
  if (result) return { kind: 'meeting', event: result as 'admitted' | 'denied' | 'expired' | 'cancelled', room: label };
  return waitingRequest.test(source) ? { kind: 'meeting', event: 'requested', room: label } : undefined;
}
