/*
 * Turns the variables of a launch, its data folder and the packaged flag into one decision. A
 * request for a review takes a stricter path of its own and never falls back to the ordinary one.
 * Otherwise the mode, the folder and the backend are checked in this order, and the first failure
 * gives the code.
 */
import { evaluateReleaseE2eTarget, type LoopbackTarget, localOrigin, type TargetRefusal } from './loopbackTarget.ts';
import { isOwnerReviewProfile, profileAllowed } from './profileFolders.ts';

/** The environment of a launch, as the host reads it. */
export interface ReleaseE2eLaunch {
  mode?: string | undefined;
  supabaseUrl?: string | undefined;
  anonKey?: string | undefined;
  userDataPath?: string | undefined;
  smokeMode?: string | undefined;
  /** This one and the next ask for a review by being there, whatever they say. */
  ownerReview?: string | undefined;
  localSupabaseOnly?: string | undefined;
  isolatedLocalBuild?: string | undefined;
  isPackaged: boolean;
}

type Refusal =
  | TargetRefusal
  | NonNullable<ReturnType<typeof profileAllowed>>
  | 'MODE_REJECTED'
  | 'MODE_CONFLICT'
  | 'OWNER_REVIEW_MODE_REJECTED'
  | 'OWNER_REVIEW_PROFILE_FORBIDDEN'
  | 'LOCAL_SUPABASE_REQUIRED';

/**
 * Check active as well as ok: an ordinary start is ok too, but has no address or key. Only the
 * last member carries the target.
 */
export type ReleaseE2eDecision = { /** A person looks at the build; no probe runs. */ ownerReview?: true } & (
  | { active: false; ok: true; code: 'PRODUCTION_DEFAULT' }
  | { active: true; ok: false; code: Refusal; marker?: string }
  | ({ active: true; ok: true; code: 'TEST_ONLY_LOOPBACK' | 'OWNER_REVIEW_LOOPBACK' } & LoopbackTarget)
);

/** Decides whether an installed build starts as a verification run against a backend on this machine. */
export function evaluateReleaseE2eLaunch(launch: ReleaseE2eLaunch): ReleaseE2eDecision {
  const { ownerReview, localSupabaseOnly, userDataPath = '', supabaseUrl, anonKey } = launch;
  // Presence decides, not the value. An empty variable thus leads to a refused review and not to
  // an ordinary start.
  if (ownerReview !== undefined || localSupabaseOnly !== undefined) {
    return { ...evaluateOwnerReview(launch), ownerReview: true };
  }
  const mode = launch.mode?.trim();
  // An unset or blank mode must be answered before the other checks, or every ordinary start would
  // be refused for its folder.
  if (!mode) return { active: false, ok: true, code: 'PRODUCTION_DEFAULT' };
  if (mode !== '1') return refuse('MODE_REJECTED');
  if (launch.smokeMode?.trim() === '1') return refuse('MODE_CONFLICT');
  const folderRefusal = profileAllowed(userDataPath);
  if (folderRefusal) return refuse(folderRefusal);
  const target = evaluateReleaseE2eTarget(supabaseUrl, anonKey);
  // A refused target is spread as it is, so its code and any marker reach the caller.
  return target.ok ? { ...target, active: true, code: 'TEST_ONLY_LOOPBACK' } : { ...target, active: true };
}

/**
 * Unlike the ordinary path, this one trims nothing: a mode of "1" with a blank before it is
 * refused.
 */
function evaluateOwnerReview(launch: ReleaseE2eLaunch): ReleaseE2eDecision {
  const { ownerReview, localSupabaseOnly, isolatedLocalBuild, mode, smokeMode, isPackaged } = launch;
  const switches = [ownerReview, localSupabaseOnly, isolatedLocalBuild, mode];
  if (!isPackaged || smokeMode === '1' || switches.some(value => value !== '1')) {
    return refuse('OWNER_REVIEW_MODE_REJECTED');
  }
  if (!isOwnerReviewProfile(launch.userDataPath ?? '')) return refuse('OWNER_REVIEW_PROFILE_FORBIDDEN');
  const target = evaluateReleaseE2eTarget(launch.supabaseUrl, launch.anonKey);
  // The raw text is compared, not the target's cleaned address, so a slash after the port is
  // enough for a refusal.
  return target.ok && launch.supabaseUrl === localOrigin
    ? { ...target, active: true, code: 'OWNER_REVIEW_LOOPBACK' }
    : refuse('LOCAL_SUPABASE_REQUIRED');
}

const refuse = (code: Refusal) => ({ active: true as const, ok: false as const, code });
