import { isRecord } from '#core/values/isRecord.ts';
import { type Plan, readPlan } from '../badges/plan.ts';

const states = ['visible', 'private', 'blocked', 'unavailable'] as const;
const followRequests = ['pending', 'approved', 'available'] as const;

/** Name and picture of somebody whose profile is closed to the viewer. */
export interface PublicProfileCard {
  readonly displayName: string;
  readonly username: string;
  readonly avatarUrl: string | null;
}

/** What a viewer may know of somebody before anything else of them is read. */
export interface ProfileScreenContext {
  readonly state: (typeof states)[number];
  readonly identity?: PublicProfileCard | undefined;
  readonly canMessage: boolean;
  readonly showPlanBadge: boolean;
  readonly isMuted: boolean;
  /** Of the viewer to a private profile; "available" means that one can be sent. */
  readonly followRequest?: (typeof followRequests)[number] | undefined;
  /** Whoever was let in may see the posts. */
  readonly approvedPosts: boolean;
  readonly approvedMedia: boolean;
  readonly planBadge?: Plan | undefined;
}

/** Nothing for a state that this version doesn't know: it can't say what may be shown. */
export function readProfileContext(reply: unknown): ProfileScreenContext | undefined {
  if (!isRecord(reply)) return undefined;
  const state = states.find(word => word === reply.state);
  return (
    state && {
      state,
      canMessage: reply.canMessage === true,
      showPlanBadge: reply.showPlanBadge === true,
      isMuted: reply.isMuted === true,
      followRequest: followRequests.find(word => word === reply.followRequest),
      approvedPosts: reply.approvedPosts === true,
      approvedMedia: reply.approvedMedia === true,
      planBadge: readPlan(reply.planBadge),
    }
  );
}

export function readPublicIdentity(rows: unknown): PublicProfileCard | undefined {
  const [row, ...others] = Array.isArray(rows) ? rows : [];
  if (!isRecord(row) || others.length || typeof row.username !== 'string') return undefined;
  const { display_name, username, avatar_url } = row;
  return {
    displayName: (typeof display_name === 'string' && display_name.trim()) || username,
    username,
    avatarUrl: typeof avatar_url === 'string' ? avatar_url : null,
  };
}
