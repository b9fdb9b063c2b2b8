/*
 * Decides which steps the first setup shows and how to move between them. Chosen purposes are
 * cleaned, joined with the core steps and put in order to give a plan; the other functions take
 * the plan's included ids and find neighbours, progress or status in them. All of them rest on one
 * fixed table of steps. Nothing here is stored or changed in place: adding a step returns a new
 * plan.
 */
import { isOneOf } from '#contract/exchanges/reader.ts';
import type { MessageKey } from '#i18n/locales/messages.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import { keysOf } from '../values/keysOf.ts';

export type FirstLaunchStepId =
  'welcome' | 'personalize' | 'appearance' | 'audio-video' | 'desktop' | 'notifications' | 'privacy' | 'ready';

export type FirstLaunchPurpose = 'friends' | 'communities' | 'gaming' | 'work' | 'creator';

export interface FirstLaunchStep {
  readonly id: FirstLaunchStepId;
  /** From 1. */
  readonly order: number;
  readonly labelKey: MessageKey<'firstLaunch'>;
  readonly descriptionKey: MessageKey<'firstLaunch'>;
  readonly icon: IconName;
  readonly optional: boolean;
  readonly canSkip: boolean;
  readonly progress: 'included';
  readonly renderKey: FirstLaunchStepId;
}

/** Which steps a choice of purposes gives. Lists of steps are always in the steps' own order. */
export interface FirstLaunchPlan {
  selectedPurposeIds: FirstLaunchPurpose[];
  /**
   * True includes all steps, whatever the purposes are.
   */
  reviewAllSetup: boolean;
  noSelection: boolean;
  includedStepIds: FirstLaunchStepId[];
  /**
   * Stays at the core and the purposes' steps even when the review or a later addition includes
   * more.
   */
  recommendedStepIds: FirstLaunchStepId[];
  /**
   * The core steps are in each plan built here, so only optional steps can turn up in this list.
   */
  omittedOptionalStepIds: FirstLaunchStepId[];
}

/**
 * Message keys spell this one step differently: 'audio-video' has its texts under
 * 'steps.audioVideo' and 'audioVideo.body'.
 */
type Texts = Exclude<FirstLaunchStepId, 'audio-video'> | 'audioVideo';

const step = (order: number, id: FirstLaunchStepId, icon: IconName, optional: boolean, texts: Texts) => ({
  id,
  order,
  labelKey: `steps.${texts}` as const,
  descriptionKey: `${texts}.body` as const,
  icon,
  optional,
  canSkip: optional,
  progress: 'included' as const,
  renderKey: id,
});

/**
 * Position and order number must agree, because the searches below walk the array but compare the
 * numbers.
 */
const FIRST_LAUNCH_STEPS: readonly FirstLaunchStep[] = [
  step(1, 'welcome', 'home', false, 'welcome'),
  step(2, 'personalize', 'users', true, 'personalize'),
  step(3, 'appearance', 'sun', false, 'appearance'),
  step(4, 'audio-video', 'camera', true, 'audioVideo'),
  step(5, 'desktop', 'settings', true, 'desktop'),
  step(6, 'notifications', 'bell', true, 'notifications'),
  step(7, 'privacy', 'lock', true, 'privacy'),
  step(8, 'ready', 'send', false, 'ready'),
];

const FIRST_LAUNCH_STEP_IDS: readonly FirstLaunchStepId[] = FIRST_LAUNCH_STEPS.map(({ id }) => id);

/** The steps of every plan. Personalize can be skipped, but is always offered. */
const CORE_FIRST_LAUNCH_STEPS: readonly FirstLaunchStepId[] = ['welcome', 'personalize', 'appearance', 'ready'];

/**
 * The core steps needn't be repeated here; buildFirstLaunchPlan adds them.
 */
const PURPOSE_RECOMMENDED_STEPS: Record<FirstLaunchPurpose, readonly FirstLaunchStepId[]> = {
  friends: ['audio-video', 'notifications', 'privacy'],
  communities: ['notifications', 'privacy'],
  gaming: ['audio-video', 'desktop', 'notifications'],
  work: ['audio-video', 'desktop', 'notifications', 'privacy'],
  creator: ['audio-video', 'notifications', 'privacy'],
};

export const FIRST_LAUNCH_PURPOSES = keysOf(PURPOSE_RECOMMENDED_STEPS);

const PURPOSE_ALIASES = new Map<unknown, FirstLaunchPurpose>([
  ['friends-communication', 'friends'],
  ['work-team', 'work'],
  ['creator-streaming', 'creator'],
]);

/**
 * A known id is sure to be in the table, so callers holding one needn't handle undefined; any
 * other text may find nothing.
 */
export function findFirstLaunchStep(id: FirstLaunchStepId): FirstLaunchStep;
export function findFirstLaunchStep(id: string): FirstLaunchStep | undefined;
export function findFirstLaunchStep(id: string): FirstLaunchStep | undefined {
  return FIRST_LAUNCH_STEPS.find(step => step.id === id);
}

export const isFirstLaunchStepId = isOneOf(...FIRST_LAUNCH_STEP_IDS);

/** Any value gives a list of known purposes without repeats; their older names count too. */
export function normalizePurposeIds(value: unknown): FirstLaunchPurpose[] {
  const given: unknown[] = Array.isArray(value) ? value : [];
  // Unknown entries become undefined here and are removed below. ['work-team', 'work', 'other']
  // turns into work, work and undefined, and leaves ['work'].
  const purposes = given.map(
    entry => PURPOSE_ALIASES.get(entry) ?? FIRST_LAUNCH_PURPOSES.find(purpose => purpose === entry),
  );
  return [...new Set(purposes)].filter(purpose => purpose !== undefined);
}

export function buildFirstLaunchPlan(choice: {
  selectedPurposeIds?: unknown;
  purposeIds?: unknown;
  reviewAllSetup?: unknown;
}): FirstLaunchPlan {
  // A plan calls its purposes selectedPurposeIds and a setup state calls them purposeIds; taking
  // both lets either be passed in. The first wins unless it is null or undefined.
  const selectedPurposeIds = normalizePurposeIds(choice.selectedPurposeIds ?? choice.purposeIds);
  const reviewAllSetup = choice.reviewAllSetup === true;
  // Steps that purposes share are merged and 'ready' goes back to the end. Gaming gives welcome,
  // personalize, appearance, audio-video, desktop, notifications, ready.
  const recommendedStepIds = canonicalStepOrder([
    ...CORE_FIRST_LAUNCH_STEPS,
    ...selectedPurposeIds.flatMap(id => PURPOSE_RECOMMENDED_STEPS[id]),
  ]);
  // Without the review, both lists are the same array, so neither may be changed in place. With
  // it, a copy protects the shared list of ids.
  const includedStepIds = reviewAllSetup ? [...FIRST_LAUNCH_STEP_IDS] : recommendedStepIds;
  return {
    selectedPurposeIds,
    reviewAllSetup,
    noSelection: !selectedPurposeIds.length,
    includedStepIds,
    recommendedStepIds,
    omittedOptionalStepIds: omittedSteps(includedStepIds),
  };
}

export function includeStepInPlan(plan: FirstLaunchPlan, id: string): FirstLaunchPlan {
  // An unknown or already included id gives back the same plan object.
  if (!isFirstLaunchStepId(id) || plan.includedStepIds.includes(id)) return plan;
  const includedStepIds = canonicalStepOrder([...plan.includedStepIds, id]);
  return { ...plan, includedStepIds, omittedOptionalStepIds: omittedSteps(includedStepIds) };
}

/**
 * The id itself needn't be included: from 'desktop', order 5, a plan of core steps only goes on to
 * 'ready', order 8.
 */
export const nextIncludedStep = (id: string, included: readonly string[]): FirstLaunchStep | undefined =>
  stepsOf(included).find(({ order }) => order > orderOf(id));

const previousIncludedStep = (id: string, included: readonly string[]): FirstLaunchStep | undefined =>
  stepsOf(included).findLast(({ order }) => order < orderOf(id));

export function nearestIncludedStep(id: string, included: readonly string[]): FirstLaunchStepId {
  if (isFirstLaunchStepId(id) && included.includes(id)) return id;
  // Going back is tried first, so 'desktop' in a plan of core steps only lands on 'appearance'. An
  // unknown id has nothing before it and gets the first included step; an empty list gives
  // 'welcome'.
  return (previousIncludedStep(id, included) ?? nextIncludedStep(id, included))?.id ?? 'welcome';
}

export function stepProgress(id: string, included: readonly string[]): { current: number; total: number } {
  const steps = stepsOf(included);
  // A step that isn't found has index -1, which would count as 0; both numbers are kept at 1 or
  // more, even for an empty list.
  return { current: Math.max(steps.findIndex(step => step.id === id) + 1, 1), total: Math.max(steps.length, 1) };
}

export function firstLaunchStepStatus(
  id: string,
  current: string,
  skipped: readonly string[],
  included: readonly string[] = FIRST_LAUNCH_STEP_IDS,
): 'omitted' | 'current' | 'skipped' | 'completed' | 'upcoming' {
  if (!included.includes(id)) return 'omitted';
  // Checked before the skipped ones, so a step that is open again shows as current.
  if (id === current) return 'current';
  if (skipped.includes(id)) return 'skipped';
  // If the current step isn't in the plan, there is no point to measure from and nothing counts as
  // completed.
  return included.includes(current) && orderOf(id) < orderOf(current) ? 'completed' : 'upcoming';
}

/**
 * 0 lies before the first step, so an unknown id has no previous step and its next is the first
 * included one.
 */
const orderOf = (id: string) => findFirstLaunchStep(id)?.order ?? 0;
/**
 * Filtering the table instead of looking up each id gives the table's order, drops repeats and
 * ignores unknown ids.
 */
const stepsOf = (ids: readonly string[]) => FIRST_LAUNCH_STEPS.filter(({ id }) => ids.includes(id));
const canonicalStepOrder = (ids: readonly string[]) => stepsOf(ids).map(({ id }) => id);
const omittedSteps = (included: readonly FirstLaunchStepId[]) =>
  FIRST_LAUNCH_STEP_IDS.filter(id => !included.includes(id));
