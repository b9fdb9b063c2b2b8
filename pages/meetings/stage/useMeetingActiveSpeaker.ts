import { useEffect, useState } from 'react';
import type { MeetingParticipant } from '../model/meetingSessionSnapshot.ts';

/** Whoever only coughs or agrees isn't shown large. */
const shortestSpeech = 650;

/** Whom everybody listens to, or listened to last: a pause for breath, or an answer into it, changes nothing. */
export function useMeetingActiveSpeaker(people: readonly MeetingParticipant[]): MeetingParticipant | undefined {
  const [identity, choose] = useState<string>();
  const chosen = people.find(person => person.identity === identity);
  const others = people.filter(({ isLocal }) => !isLocal);
  const next = chosen?.isSpeaking ? undefined : others.find(({ isSpeaking }) => isSpeaking)?.identity;
  useEffect(() => {
    if (next === undefined) return;
    const timer = setTimeout(choose, shortestSpeech, next);
    return () => clearTimeout(timer);
  }, [next]);
  return chosen ?? others.find(({ cameraEnabled }) => cameraEnabled) ?? others[0] ?? people[0];
}
