import { communityStore } from '#communities/joined/communityStore.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { RadioSession } from '../../catalogue/audioRecords.ts';
import type { OwnerSectionType } from '../../frame/useOwnerSections.ts';

/** In the order that new stations have, so that most don't change it once their owner's is known. */
export const radioSections = ['live', 'programs', 'schedule', 'hosts', 'listenerChat', 'announcements'] as const;
export type RadioSection = (typeof radioSections)[number];

/** Those that the owner of a station can name and switch off. */
export const ownerSectionOf: Readonly<Partial<Record<RadioSection, OwnerSectionType>>> = {
  listenerChat: 'radio_listener_chat',
  schedule: 'radio_schedule',
  programs: 'radio_programs',
  hosts: 'radio_hosts',
};

/* The community's memory says what of a station is open. So it outlives a restart, and links know how to change it. */

export const openRadioSection = ({ navigation, use }: Shell, communityId: string, section: RadioSection) =>
  navigation.open('radioCommunity', () => {
    const { memory } = use(communityStore);
    memory.remember('radioSection', communityId, section);
    memory.remember('radioSession', communityId, null);
  });

export const openBroadcast = (
  { navigation, use }: Shell,
  { communityId, id }: Pick<RadioSession, 'communityId' | 'id'>,
) => navigation.open('radioCommunity', () => use(communityStore).memory.remember('radioSession', communityId, id));
