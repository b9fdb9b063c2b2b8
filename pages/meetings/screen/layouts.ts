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

type Meeting = Pick<MeetingSnapshot, 'screenShares' | 'context'>;

export const listLayouts = ({ screenShares, context }: Meeting): readonly LayoutChoice[] =>
  [
    'auto',
    'grid',
    'speaker',
    ...(screenShares.length ? (['screen_share'] as const) : []),
    ...(context?.roomMode === 'stage' ? (['stage'] as const) : []),
  ] as const;

export function chooseLayout(choice: LayoutChoice, meeting: Meeting): MeetingLayout {
  if (choice !== 'auto' && listLayouts(meeting).includes(choice)) return choice;
  if (meeting.screenShares.length) return 'screen_share';
  return meeting.context?.roomMode === 'stage' ? 'stage' : 'grid';
}
