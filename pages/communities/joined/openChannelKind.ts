import { deriveStore } from '#core/state/deriveStore.ts';
import { kept } from '#shell/kernel/kept.ts';
import { communityStore } from './communityStore.ts';

/** Voice channels bring panes of their own, in place of the messages and the members. */
export const isVoiceChannelOpen = kept('isVoiceChannelOpen', ({ use }) =>
  deriveStore({ selection: use(communityStore).selection }, ({ selection }) => selection.channel.type === 'voice'),
);

export const isWrittenChannelOpen = kept('isWrittenChannelOpen', ({ use }) =>
  deriveStore({ isVoice: use(isVoiceChannelOpen) }, ({ isVoice }) => !isVoice),
);
