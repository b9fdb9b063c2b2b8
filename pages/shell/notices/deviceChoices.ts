import { createStore, type ReadableStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { localPageStorage } from '#core/storage/pageStorage.ts';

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

export function useMemberSidebarVisibility() {
  const { memberSidebar } = deviceChoices;
  return {
    membersVisible: useStoreValue(memberSidebar),
    showMembers: () => memberSidebar.choose(true),
    hideMembers: () => memberSidebar.choose(false),
    toggleMembersVisible: () => memberSidebar.choose(!memberSidebar.getSnapshot()),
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
