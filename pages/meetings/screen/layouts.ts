import type { MeetingSessionSnapshot } from '../model/meetingSessionSnapshot.ts';

export const layoutNames = {
  auto: 'layout.auto',
  grid: 'layout.grid',
  speaker: 'layout.speaker',
  screen_share: 'layout.screen',
  stage: 'layout.stage',
} as const;

/** What somebody would like to see. Whether that is possible depends on the meeting. */
export type MeetingLayoutPreference = keyof typeof layoutNames;
export type MeetingLayout = Exclude<MeetingLayoutPreference, 'auto'>;

export const isMeetingLayoutPreference = (word: unknown): word is MeetingLayoutPreference =>
  typeof word === 'string' && Object.hasOwn(layoutNames, word);

type Meeting = Pick<MeetingSessionSnapshot, 'screenShares' | 'waitingScreens' | 'context'>;

const hasScreen = ({ screenShares, waitingScreens }: Meeting) => screenShares.length + waitingScreens.length > 0;

export const availableMeetingLayouts = (meeting: Meeting): readonly MeetingLayoutPreference[] =>
  [
    'auto',
    'grid',
    'speaker',
    ...(hasScreen(meeting) ? (['screen_share'] as const) : []),
    ...(meeting.context?.roomMode === 'stage' ? (['stage'] as const) : []),
  ] as const;

export function resolveMeetingLayout(choice: MeetingLayoutPreference, meeting: Meeting): MeetingLayout {
  if (choice !== 'auto' && availableMeetingLayouts(meeting).includes(choice)) return choice;
  if (hasScreen(meeting)) return 'screen_share';
  return meeting.context?.roomMode === 'stage' ? 'stage' : 'grid';
}
