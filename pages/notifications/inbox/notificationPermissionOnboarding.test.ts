import { beforeEach, expect, test } from 'vitest';
import { stubLocalStorage } from '#core/storage/sampleStorage.ts';
import { createNotificationPermissionOnboarding } from './notificationPermissionOnboarding.ts';

const undecided = { supported: true, permission: 'default' };
const key = 'zuvan.notificationPermissionOnboarding.v1';

beforeEach(() => {
  stubLocalStorage();
});

test('a device is asked once, as soon as there is something to decide', () => {
  const store = createNotificationPermissionOnboarding();
  expect(store.takePrompt('first_message_sent', { ...undecided, supported: false })).toBe(false);
  expect(store.takePrompt('first_message_sent', { ...undecided, permission: 'granted' })).toBe(false);
  expect(store.getState()).toEqual({ schemaVersion: 1, dismissed: false, prompted: false });
  expect(store.takePrompt('community_created', undecided)).toBe(true);
  expect(createNotificationPermissionOnboarding().takePrompt('first_message_sent', undecided)).toBe(false);
  store.markPermissionRequested('denied');
  expect(store.getState()).toMatchObject({ lastTrigger: 'community_created', lastPermission: 'denied' });
});

test.each(['{"schemaVersion":2,"dismissed":true}', '{"schemaVersion":1,"dismissed":"yes"}', '['])(
  'what nobody wrote counts for nothing: %s',
  text => {
    localStorage.setItem(key, text);
    expect(createNotificationPermissionOnboarding().takePrompt('first_message_sent', undecided)).toBe(true);
  },
);
