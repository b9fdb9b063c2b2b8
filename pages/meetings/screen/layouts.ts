import type { MeetingSnapshot } from '../model/meetingSnapshot.ts';

export const layoutNames = {
  auto: 'layout.auto',
  grid: 'layout.grid',
  speaker: 'layout.speaker',
  screen_share: 'layout.screen',
  stage: 'layout.stage',
} as const;

/** What somebody would like to see. Whether that is possible depends on the meeting. */
export type LayoutChoice = keyof typeof layoutNames;
export type MeetingLayout = Exclude<LayoutChoice, 'auto'>;

export const isLayoutChoice = (word: unknown): word is LayoutChoice =>
  typeof word === 'string' && Object.hasOwn(layoutNames, word);

type Meeting = Pick<MeetingSnapshot, 'screenShares' | 'waitingScreens' | 'context'>;

const hasScreen = ({ screenShares, waitingScreens }: Meeting) => screenShares.length + waitingScreens.length > 0;

export const listLayouts = (meeting: Meeting): readonly LayoutChoice[] =>
  [
    'auto',
    'grid',
    'speaker',
    ...(hasScreen(meeting) ? (['screen_share'] as const) : []),
    ...(meeting.context?.roomMode === 'stage' ? (['stage'] as const) : []),
  ] as const;

export function chooseLayout(choice: LayoutChoice, meeting: Meeting): MeetingLayout {
  if (choice !== 'auto' && listLayouts(meeting).includes(choice)) return choice;
  if (hasScreen(meeting)) return 'screen_share';
  return meeting.context?.roomMode === 'stage' ? 'stage' : 'grid';
}
