export type FirstLaunchStepId =
  'welcome' | 'personalize' | 'appearance' | 'audio-video' | 'desktop' | 'notifications' | 'privacy' | 'ready';

export type FirstLaunchPurpose = 'friends' | 'communities' | 'gaming' | 'work' | 'creator';

export interface FirstLaunchStep {
  readonly id: FirstLaunchStepId;
  /** From 1. */
  readonly order: number;
  readonly labelKey: string;
  readonly descriptionKey: string;
  readonly icon: string;
  readonly optional: boolean;
  readonly canSkip: boolean;
  readonly progress: 'included';
  readonly renderKey: FirstLaunchStepId;
}

/** Which steps a choice of purposes gives. Lists of steps are always in the steps' own order. */
export interface FirstLaunchPlan {
  selectedPurposeIds: FirstLaunchPurpose[];
  reviewAllSetup: boolean;
  noSelection: boolean;
  includedStepIds: FirstLaunchStepId[];
  recommendedStepIds: FirstLaunchStepId[];
  omittedOptionalStepIds: FirstLaunchStepId[];
}

export declare const FIRST_LAUNCH_STEPS: readonly FirstLaunchStep[];
export declare const FIRST_LAUNCH_STEP_IDS: readonly FirstLaunchStepId[];
export declare const FIRST_LAUNCH_PURPOSES: readonly FirstLaunchPurpose[];

export declare function findFirstLaunchStep(id: string): FirstLaunchStep | undefined;
export declare function isFirstLaunchStepId(value: unknown): value is FirstLaunchStepId;
export declare function normalizePurposeIds(value: unknown): FirstLaunchPurpose[];
export declare function buildFirstLaunchPlan(choice: {
  selectedPurposeIds?: unknown;
  purposeIds?: unknown;
  reviewAllSetup?: unknown;
}): FirstLaunchPlan;
export declare function includeStepInPlan(plan: FirstLaunchPlan, id: string): FirstLaunchPlan;
export declare function nextIncludedStep(id: string, included: readonly string[]): FirstLaunchStep | undefined;
export declare function previousIncludedStep(id: string, included: readonly string[]): FirstLaunchStep | undefined;
export declare function nearestIncludedStep(id: string, included: readonly string[]): FirstLaunchStepId;
export declare function stepProgress(id: string, included: readonly string[]): { current: number; total: number };
export declare function firstLaunchStepStatus(
  id: string,
  current: string,
  skipped: readonly string[],
  included?: readonly string[],
): 'omitted' | 'current' | 'skipped' | 'completed' | 'upcoming';
