import type { ChannelType } from '../records/channelRecord.ts';
import { defaultAccentColor } from './defaultAccentColor.ts';

interface TemplateChannel {
  readonly name: string;
  readonly type: ChannelType;
  readonly topic?: string;
  readonly isPrivate?: boolean;
}

export interface CommunityTemplate {
  readonly id: 'custom' | 'friends' | 'gaming' | 'study' | 'team' | 'creators';
  readonly accentColor: string;
  readonly welcomeMessage: string;
  readonly categories: readonly { readonly name: string; readonly channels: readonly TemplateChannel[] }[];
}

const text = (name: string, topic?: string): TemplateChannel => ({ name, type: 'text', ...(topic && { topic }) });
const voice = (name: string): TemplateChannel => ({ name, type: 'voice' });
const news = (name: string, topic: string): TemplateChannel => ({ name, type: 'announcement', topic });

/** The channels that a new text community begins with. The backend makes the real ones from the template's id. */
export const communityTemplates: readonly [CommunityTemplate, ...CommunityTemplate[]] = [
  {
    id: 'custom',
    accentColor: defaultAccentColor,
    welcomeMessage: 'This is where it starts. Say hello.',
    categories: [{ name: 'Chat', channels: [text('welcome')] }],
  },
  {
    id: 'friends',
    accentColor: '#c24d0f',
    welcomeMessage: 'Good to have you here.',
    categories: [
      { name: 'Chat', channels: [text('general'), text('photos', 'The good ones and the blurry ones'), text('plans')] },
      { name: 'Voice', channels: [voice('living-room')] },
    ],
  },
  {
    id: 'gaming',
    accentColor: '#4659b4',
    welcomeMessage: 'Pick a game and find your team.',
    categories: [
      { name: 'Lobby', channels: [text('general'), text('find-a-team', 'What you play, and when'), text('clips')] },
      { name: 'Voice', channels: [voice('squad-one'), voice('squad-two')] },
    ],
  },
  {
    id: 'study',
    accentColor: '#1b7a4a',
    welcomeMessage: 'Ask early, ask often.',
    categories: [
      { name: 'Study', channels: [text('general'), text('questions', 'No question is too small'), text('notes')] },
      { name: 'Quiet rooms', channels: [voice('library'), voice('group-work')] },
    ],
  },
  {
    id: 'team',
    accentColor: defaultAccentColor,
    welcomeMessage: 'Everything the team needs to know is here.',
    categories: [
      { name: 'Team', channels: [news('announcements', 'What everybody should know'), text('general')] },
      { name: 'Work', channels: [text('projects'), text('help')] },
      { name: 'Voice', channels: [voice('weekly-call')] },
    ],
  },
  {
    id: 'creators',
    accentColor: '#ad3a69',
    welcomeMessage: 'Be the first to see what comes next.',
    categories: [
      { name: 'News', channels: [news('announcements', 'New work and dates'), text('general')] },
      { name: 'Workshop', channels: [text('work-in-progress'), text('feedback', 'Honest and kind')] },
    ],
  },
];

/** An unknown id stands for the first template. */
export const getCommunityTemplate = (id: string | undefined): CommunityTemplate =>
  communityTemplates.find(template => template.id === id) ?? communityTemplates[0];
