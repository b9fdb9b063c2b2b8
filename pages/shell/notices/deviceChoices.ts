import { deriveStore } from '#core/state/deriveStore.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isAsideOverPage } from '#ui/layout/useAsideLayer.ts';

interface DeviceChoice<Value> extends ReadableStore<Value> {
  choose(value: Value): void;
}

/** A choice that belongs to this device and outlives a restart. What isn't among the words counts as none. */
function createDeviceChoice<Value>(key: string, words: Record<string, Value>, otherwise: Value): DeviceChoice<Value> {
  const stored = localPageStorage.read(key) ?? '';
  const store = createStore(Object.hasOwn(words, stored) ? words[stored]! : otherwise);
  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    choose(value) {
      store.set(value);
      localPageStorage.write(key, String(value));
    },
  };
}

const yesOrNo = { true: true, false: false };

export type SidebarMode = 'compact' | 'wide';

export const createDeviceChoices = () => ({
  /** Null until the person has chosen. */
  sidebarMode: createDeviceChoice<SidebarMode | null>(
    'zuvan-sidebar-mode-v1',
    { compact: 'compact', wide: 'wide' },
    null,
  ),
  memberSidebar: createDeviceChoice('zuvan-member-sidebar-visible-v1', yesOrNo, true),
  participantsRail: createDeviceChoice('zuvan-voice-participants-rail-visible-v1', yesOrNo, false),
});

export const deviceChoices = createDeviceChoices();

const areMembersOverPage = createStore(false);

/** Where the members lie over the page, they stay only while somebody looks at them: the choice is for wide windows. */
export const membersVisibility = deriveStore(
  { isNarrow: isAsideOverPage, isOpen: areMembersOverPage, isChosen: deviceChoices.memberSidebar },
  ({ isNarrow, isOpen, isChosen }) => (isNarrow ? isOpen : isChosen),
);

const setMembersVisible = (isVisible: boolean) =>
  isAsideOverPage.getSnapshot() ? areMembersOverPage.set(isVisible) : deviceChoices.memberSidebar.choose(isVisible);

export function useMemberSidebarVisibility() {
  return {
    membersVisible: useStoreValue(membersVisibility),
    showMembers: () => setMembersVisible(true),
    hideMembers: () => setMembersVisible(false),
    toggleMembersVisible: () => setMembersVisible(!membersVisibility.getSnapshot()),
  };
}

export function useVoiceParticipantsRailVisibility() {
  const { participantsRail } = deviceChoices;
  return {
    participantsVisible: useStoreValue(participantsRail),
    showParticipants: () => participantsRail.choose(true),
    hideParticipants: () => participantsRail.choose(false),
    toggleParticipantsVisible: () => participantsRail.choose(!participantsRail.getSnapshot()),
  };
}
