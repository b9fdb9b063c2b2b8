/*
 * Checks the plan and the stored state of the first setup together. Plans are built from purposes
 * and measured for progress, stored states of several versions are read, and one state is then
 * taken through choosing, skipping, finishing and returning. Later checks in that last test build
 * on the states made by earlier ones.
 */
import { expect, test } from 'vitest';
import { buildFirstLaunchPlan, firstLaunchStepStatus, includeStepInPlan, stepProgress } from './firstLaunchPlan.ts';
import {
  markSetupStateComplete,
  normalizeFirstLaunchSetupState,
  patchFirstLaunchSetupState,
  skipStepInSetupState,
} from './firstLaunchState.ts';

/**
 * What a state falls back on when its own language or theme is missing or unknown.
 */
const surroundings = { completed: false, locale: 'tr', theme: 'dark' } as const;
const fresh = normalizeFirstLaunchSetupState(undefined, surroundings);

test.each([
  [{}, 'welcome personalize appearance ready'],
  [{ purposeIds: ['gaming'] }, 'welcome personalize appearance audio-video desktop notifications ready'],
  [
    { selectedPurposeIds: ['work-team', 'work', 'other'] },
    'welcome personalize appearance audio-video desktop notifications privacy ready',
  ],
])('a plan for %j', (choice, steps) => {
  const plan = buildFirstLaunchPlan(choice);
  expect(plan.includedStepIds.join(' ')).toBe(steps);
  // Each of the eight steps is in exactly one of the two lists.
  expect(plan.includedStepIds.length + plan.omittedOptionalStepIds.length).toBe(8);
  // 'privacy' must land just before 'ready', whether it is added now or was there already.
  expect(includeStepInPlan(plan, 'privacy').includedStepIds.slice(-2)).toEqual(['privacy', 'ready']);
});

test('knows how far one has come in a plan', () => {
  const { includedStepIds } = buildFirstLaunchPlan({ purposeIds: ['communities'] });
  // The communities plan has the four core steps plus notifications and privacy, which puts
  // notifications fourth of six.
  expect(stepProgress('notifications', includedStepIds)).toEqual({ current: 4, total: 6 });
  const status = (id: string) => firstLaunchStepStatus(id, 'notifications', ['personalize'], includedStepIds);
  expect(['welcome', 'personalize', 'desktop', 'notifications', 'ready'].map(status)).toEqual([
    'completed',
    'skipped',
    'omitted',
    'current',
    'upcoming',
  ]);
});

// Version 2 showed all steps, so 'notifications' stays open there, while version 3 without
// purposes moves from 'desktop' back to 'appearance'. The unknown version 4 loses its step but
// keeps its language.
test.each([
  [
    { version: 2, currentStep: 'permissions' },
    { reviewAllSetup: true, currentStep: 'notifications' },
  ],
  [
    { version: 3, currentStep: 'desktop' },
    { reviewAllSetup: false, currentStep: 'appearance' },
  ],
  [
    { version: 4, currentStep: 'appearance', locale: 'de-AT' },
    { version: 3, currentStep: 'welcome', locale: 'de' },
  ],
  [
    { version: 1, personalization: ['friends-communication'], theme: 'blue' },
    { purposeIds: ['friends'], theme: 'dark' },
  ],
  [{ skippedStepIds: ['privacy', 'ready', 'privacy'], updatedAt: 'never' }, { skippedStepIds: ['privacy'] }],
])('reads the stored state %j', (stored, expected) => {
  const state = normalizeFirstLaunchSetupState(stored, surroundings);
  expect(state).toMatchObject(expected);
  // The second pass must also keep updatedAt, which the first one filled in where it was missing
  // or unreadable.
  expect(normalizeFirstLaunchSetupState(state, surroundings)).toEqual(state);
});

test('goes on, skips, comes back and ends', () => {
  // The purpose brings 'privacy' into the plan; without it the step would fall back to
  // 'appearance'. A patch ignores completed.
  const chosen = patchFirstLaunchSetupState(fresh, {
    purposeIds: ['friends'],
    currentStep: 'privacy',
    completed: true,
  });
  expect(chosen).toMatchObject({ completed: false, currentStep: 'privacy' });
  const skipped = skipStepInSetupState(chosen, 'privacy');
  expect(skipped).toMatchObject({ currentStep: 'ready', skippedStepIds: ['privacy'] });
  // Nothing follows 'ready', so the very same object comes back.
  expect(skipStepInSetupState(skipped, 'ready')).toBe(skipped);
  // Completing clears the purposes but keeps the record of skipped steps.
  expect(markSetupStateComplete(skipped)).toMatchObject({
    completed: true,
    currentStep: 'ready',
    purposeIds: [],
    skippedStepIds: ['privacy'],
  });
  // Going back to a skipped step takes it off the list.
  expect(patchFirstLaunchSetupState(skipped, { currentStep: 'privacy' }).skippedStepIds).toEqual([]);
});
