import type { UiLanguageCode } from '#contract/languages.ts';
import { isSupportedUiLanguage } from '#i18n/languages/uiLanguages.ts';
import { isRecord } from '../values/isRecord.ts';
import { parseDate } from '../values/parseDate.ts';
import {
  buildFirstLaunchPlan,
  type FirstLaunchPurpose,
  type FirstLaunchStepId,
  findFirstLaunchStep,
  isFirstLaunchStepId,
  nearestIncludedStep,
  nextIncludedStep,
  normalizePurposeIds,
} from './firstLaunchPlan.ts';
import { isThemeMode, type ThemeMode } from './settingsDocument.ts';

/** How far this device's first setup has come. */
export interface FirstLaunchSetupState {
  readonly version: 3;
  readonly completed: boolean;
  readonly currentStep: FirstLaunchStepId;
  readonly locale: UiLanguageCode;
  readonly theme: ThemeMode;
  readonly purposeIds: readonly FirstLaunchPurpose[];
  readonly reviewAllSetup: boolean;
  readonly skippedStepIds: readonly FirstLaunchStepId[];
  readonly updatedAt: string;
}

/** What the rest of the settings say, for a record that doesn't say it itself. */
type Surroundings = Pick<FirstLaunchSetupState, 'completed' | 'locale' | 'theme'>;

const KNOWN_SETUP_STATE_VERSIONS: readonly unknown[] = [1, 2, 3, undefined];

const LEGACY_STEP_ALIASES = new Map<unknown, FirstLaunchStepId>([['permissions', 'notifications']]);

const now = () => new Date().toISOString();

/** Makes a complete state of any value: a stored one of any version, a partial one, or nothing at all. */
export function normalizeFirstLaunchSetupState(
  value: unknown,
  { completed: surelyCompleted, locale, theme }: Surroundings,
): FirstLaunchSetupState {
  const given = isRecord(value) ? value : {};
  const completed = given.completed === true || surelyCompleted;
  const choice = {
    purposeIds: completed ? [] : normalizePurposeIds('purposeIds' in given ? given.purposeIds : given.personalization),
    reviewAllSetup: !completed && ('reviewAllSetup' in given ? given.reviewAllSetup === true : showedAllSteps(given)),
  };
  const skipped = Array.isArray(given.skippedStepIds) ? given.skippedStepIds.filter(canSkip) : [];
  return {
    version: 3,
    completed,
    currentStep: completed ? 'ready' : readCurrentStep(given, buildFirstLaunchPlan(choice).includedStepIds),
    locale: readLanguage(given.locale) ?? locale,
    theme: isThemeMode(given.theme) ? given.theme : theme,
    ...choice,
    skippedStepIds: [...new Set(skipped)],
    updatedAt: parseDate(given.updatedAt) ? (given.updatedAt as string) : now(),
  };
}

/** Changes anything but whether the setup is completed. Who goes to a step has not skipped it. */
export function patchFirstLaunchSetupState(
  state: FirstLaunchSetupState,
  changes: Partial<FirstLaunchSetupState>,
): FirstLaunchSetupState {
  const skippedStepIds = state.skippedStepIds.filter(id => id !== changes.currentStep);
  return normalizeFirstLaunchSetupState(
    { ...state, skippedStepIds, ...changes, version: 3, completed: state.completed },
    state,
  );
}

/** Moves past the step. One that can't be skipped is not recorded as skipped. */
export function skipStepInSetupState(state: FirstLaunchSetupState, id: FirstLaunchStepId): FirstLaunchSetupState {
  const { includedStepIds } = buildFirstLaunchPlan(state);
  const next = nextIncludedStep(id, includedStepIds);
  if (!next || (id !== state.currentStep && !includedStepIds.includes(id))) return state;
  return patchFirstLaunchSetupState(state, {
    currentStep: next.id,
    skippedStepIds: [...state.skippedStepIds, id],
  });
}

export const markSetupStateComplete = (state: FirstLaunchSetupState): FirstLaunchSetupState =>
  normalizeFirstLaunchSetupState({ ...state, completed: true, updatedAt: now() }, state);

/** The first two versions knew no plan: they showed every step. */
const showedAllSteps = ({ version }: Record<string, unknown>) => version === 1 || version === 2;

const canSkip = (value: unknown): value is FirstLaunchStepId =>
  isFirstLaunchStepId(value) && findFirstLaunchStep(value)?.canSkip === true;

function readCurrentStep({ version, currentStep }: Record<string, unknown>, included: readonly FirstLaunchStepId[]) {
  const id = LEGACY_STEP_ALIASES.get(currentStep) ?? currentStep;
  return KNOWN_SETUP_STATE_VERSIONS.includes(version) && isFirstLaunchStepId(id)
    ? nearestIncludedStep(id, included)
    : 'welcome';
}

function readLanguage(value: unknown): UiLanguageCode | undefined {
  const code = typeof value === 'string' ? value.trim().toLowerCase().split(/[-_]/)[0] : undefined;
  return isSupportedUiLanguage(code) ? code : undefined;
}
