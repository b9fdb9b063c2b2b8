import { expect, test } from 'vitest';
import { createDeviceChoices } from './deviceChoices.ts';

const read = () => {
  const { memberSidebar, participantsRail, sidebarMode } = createDeviceChoices();
  return [memberSidebar, participantsRail, sidebarMode].map(choice => choice.getSnapshot());
};

test('choices outlive a restart; words that nobody wrote count as none', () => {
  expect(read()).toEqual([true, false, null]);
  const { memberSidebar, participantsRail, sidebarMode } = createDeviceChoices();
  memberSidebar.choose(false);
  participantsRail.choose(true);
  sidebarMode.choose('wide');
  expect(read()).toEqual([false, true, 'wide']);
  localStorage.setItem('zuvan-member-sidebar-visible-v1', 'FALSE');
  localStorage.setItem('zuvan-voice-participants-rail-visible-v1', 'toString');
  expect(read()).toEqual([true, false, 'wide']);
});
