/*
 * Selects one remote person from the participants and remembers them, so that the face stays
 * through silence and doesn't jump while several people talk. Until somebody has talked, an icon
 * stands there.
 */
import { useState } from 'react';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { voiceSession } from '../session/voiceSession.ts';

/** The face of whoever talks in the room, or talked last: a pause for breath changes nothing. */
export function TalkerMark() {
  const [last, remember] = useState<string>();
  const { identity, name, isHeard } = useShellValue(
    shell => shell.use(voiceSession),
    ({ participants }) => {
      const others = participants.filter(({ isLocal }) => !isLocal);
      // Somebody whose microphone is off doesn't count, even if they are still marked as speaking.
      const heard = others.filter(({ isSpeaking, isMicrophoneEnabled }) => isSpeaking && isMicrophoneEnabled);
      const isLast = (person: { identity: string }) => person.identity === last;
      // If Ada talks and Cem joins in, Ada stays. Once she stops, Cem follows, and when he stops,
      // too, he stays until he leaves the room.
      const talker = heard.find(isLast) ?? heard[0] ?? others.find(isLast);
      return { identity: talker?.identity, name: talker?.name, isHeard: heard.length > 0 };
    },
  );
  // Set while rendering, so React renders again at once. The second round finds the same person,
  // and the condition ends it there.
  if (identity !== last) remember(identity);
  return (
    <span className="voice-bar-mark">
      {identity ? (
        <MemberAvatar userId={identity} displayName={name} size={24} speaking={isHeard} />
      ) : (
        <Icon name="voice" size={18} filled />
      )}
    </span>
  );
}
