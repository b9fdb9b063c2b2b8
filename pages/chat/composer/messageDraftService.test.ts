import { expect, test } from 'vitest';
import { createDeviceStorage } from '#core/storage/sampleStorage.ts';
import { createMessageDraftService } from './messageDraftService.ts';

const stars = { communityId: 'sky', channelId: 'stars' };

test('a draft survives a restart for its owner alone, until it is cleared', () => {
  const device = createDeviceStorage();
  const window = createMessageDraftService('ada', device);
  const other = createMessageDraftService('ada', device);
  const direct = { directConversationId: 'ben' };
  expect(other.hasDraft(stars)).toBe(false);
  window.saveDraft(stars, 'Half a thou');
  other.saveDraft(direct, 'Dear Ben');

  const later = createMessageDraftService('ada', device);
  expect([later.getDraft(stars)?.text, later.getDraft(direct)?.text]).toEqual(['Half a thou', 'Dear Ben']);
  const ofBen = createMessageDraftService('ben', device);
  expect(ofBen.hasDraft(stars)).toBe(false);
  ofBen.saveDraft(stars, 'Mine');
  later.saveDraft(direct, '  ');
  const last = createMessageDraftService('ada', device);
  expect([last.getDraft(stars)?.text, last.hasDraft(direct)]).toEqual(['Half a thou', false]);
});

test('tells when a place gets a draft and when it loses it', () => {
  const drafts = createMessageDraftService('ada', createDeviceStorage());
  const heard: boolean[] = [];
  drafts.subscribe(() => heard.push(drafts.hasDraft(stars)));
  for (const text of ['H', 'Ha', 'Half', '', '']) drafts.saveDraft(stars, text);
  expect(heard).toEqual([true, false]);
});

test('a long draft is whole while the page lives, and stored without half a character', () => {
  const device = createDeviceStorage();
  const text = `${'a'.repeat(3_999)}🌍 and more`;
  const window = createMessageDraftService('ada', device);
  window.saveDraft(stars, text);
  expect(window.getDraft(stars)?.text).toBe(text);
  expect(createMessageDraftService('ada', device).getDraft(stars)?.text).toBe('a'.repeat(3_999));
});

test('drafts of earlier versions and damaged ones do no harm', () => {
  const device = createDeviceStorage();
  const drafts = { 'community:sky:channel:stars': { text: 'Old', updatedAt: '' }, 'dm:ben': 7 };
  device.writeJson('zuvan.messageDrafts.v1', drafts);
  const window = createMessageDraftService('ada', device);
  expect(window.getDraft(stars)?.text).toBe('Old');
  // Somebody has gone back to such a version for a while, and written on there.
  device.writeJson('zuvan.messageDrafts.v1', {
    'community:sky:channel:stars': { text: 'Old, and more', updatedAt: '' },
  });
  expect(createMessageDraftService('ada', device).getDraft(stars)?.text).toBe('Old, and more');
  window.clearDraft(stars);
  for (const person of ['ada', 'ben']) expect(createMessageDraftService(person, device).hasDraft(stars)).toBe(false);
});
