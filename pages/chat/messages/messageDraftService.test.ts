import { expect, test } from 'vitest';
import { createLinkPreviewSuppression } from './linkPreviewSuppression.ts';
import { createMessageDraftService } from './messageDraftService.ts';

/** A device's storage: every service on it is another window, or the same one after a restart. */
function startDevice() {
  const items = new Map<string, string>();
  return {
    items,
    readJson: (key: string): unknown => JSON.parse(items.get(key) ?? 'null'),
    writeJson: (key: string, value: unknown) => Boolean(items.set(key, JSON.stringify(value))),
  };
}

const ada = { ownerUserId: 'ada', communityId: 'sky', channelId: 'stars' };

test('a draft survives a restart for its owner alone, until it is cleared', () => {
  const device = startDevice();
  const window = createMessageDraftService(device);
  const other = createMessageDraftService(device);
  const direct = { ownerUserId: 'ada', directConversationId: 'ben' };
  expect(other.hasDraft(ada)).toBe(false);
  window.saveDraft(ada, 'Half a thou');
  other.saveDraft(direct, 'Dear Ben');

  const later = createMessageDraftService(device);
  expect([later.getDraft(ada)?.text, later.getDraft(direct)?.text]).toEqual(['Half a thou', 'Dear Ben']);
  expect(later.hasDraft({ ...ada, ownerUserId: 'ben' })).toBe(false);
  later.clearDraft({ ...ada, ownerUserId: 'ben' });
  later.saveDraft(direct, '  ');
  const last = createMessageDraftService(device);
  expect([last.hasDraft(ada), last.hasDraft(direct)]).toEqual([true, false]);
});

test('tells when a place gets a draft and when it loses it', () => {
  const drafts = createMessageDraftService(startDevice());
  const heard: boolean[] = [];
  drafts.subscribe(() => heard.push(drafts.hasDraft(ada)));
  for (const text of ['H', 'Ha', 'Half', '', '']) drafts.saveDraft(ada, text);
  expect(heard).toEqual([true, false]);
});

test('a long draft is whole while the page lives, and stored without half a character', () => {
  const device = startDevice();
  const text = `${'a'.repeat(3_999)}🌍 and more`;
  const window = createMessageDraftService(device);
  window.saveDraft(ada, text);
  expect(window.getDraft(ada)?.text).toBe(text);
  expect(createMessageDraftService(device).getDraft(ada)?.text).toBe('a'.repeat(3_999));
});

test('drafts of earlier versions and damaged ones do no harm', () => {
  const device = startDevice();
  const drafts = { 'community:sky:channel:stars': { text: 'Old', updatedAt: '' }, 'dm:ben': 7 };
  device.writeJson('zuvan.messageDrafts.v1', drafts);
  const window = createMessageDraftService(device);
  expect(window.getDraft(ada)?.text).toBe('Old');
  window.clearDraft(ada);
  expect(createMessageDraftService(device).hasDraft(ada)).toBe(false);
});

test('a removed link preview stays removed, by either id of its message', () => {
  const device = startDevice();
  createLinkPreviewSuppression(device).add('client-1');
  const later = createLinkPreviewSuppression(device);
  expect([later.has('m1', 'client-1'), later.has('m1', null), later.has('client-1')]).toEqual([true, false, true]);
  for (let id = 2; id <= 502; id += 1) later.add(`client-${id}`);
  expect(createLinkPreviewSuppression(device).has('client-1')).toBe(false);
});
