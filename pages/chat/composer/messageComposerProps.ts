import type { WorkspaceMessage } from '../history/workspaceMessage.ts';
import type { MessageDraft } from '../sending/sendMessage.ts';
import type { MentionCandidate, MentionSurface } from '../text/mentionClient.ts';
import type { DraftPlace } from './messageDraftService.ts';
import type { FileRules } from './stagedFiles.ts';

/** What screen readers call its tools. */
export interface ComposerNames {
  readonly attach: string;
  readonly emoji: string;
  readonly emojiPicker: string;
  readonly send: string;
}

/** How messages are spoken, where it is otherwise than between two people. */
export interface VoiceRules {
  readonly record: string;
  readonly stop: string;
  readonly microphoneError: string;
  /** In milliseconds. What was said until then is kept. */
  readonly longest: number;
}

export interface MessageComposerProps {
  /** Undefined between people: they have no emojis of their own, and nobody else to mention. */
  communityId: string | undefined;
  /** Or the conversation, named by the other person. */
  channel: { readonly id: string; readonly name: string };
  /** What may be sent, unless it is the same as in channels. */
  fileRules?: FileRules | undefined;
  /** Where people may speak a message: the microphone that they have chosen. */
  getMicrophone?: (() => MediaTrackConstraints) | undefined;
  voiceRules?: VoiceRules | undefined;
  /** Lets people choose who sees a message in the feed. */
  canPublishToFeed?: boolean | undefined;
  replyToMessage?:
    | (Pick<WorkspaceMessage, 'id' | 'body'> & Partial<Pick<WorkspaceMessage, 'deletedAt' | 'attachments'>>)
    | undefined;
  replyToMember?: { readonly displayName: string } | undefined;
  onCancelReply: () => void;
  /** Answers whether the message now stands in the channel. If not, the writer has been told why and keeps the text. */
  onSendMessage: (draft: MessageDraft) => boolean | Promise<boolean>;
  onTypingStart: () => void;
  onTypingStop: () => void;
  /** Opens what the writer said last, to change it. */
  onEditLast?: (() => void) | undefined;
  /** Why nobody can write here now. */
  disabledReason?: string | undefined;
  /** What would change that. */
  disabledActionLabel?: string | undefined;
  onDisabledAction?: (() => void) | undefined;
  canAttach: boolean;
  canInvite?: boolean | undefined;
  canEditTopic?: boolean | undefined;
  /** Where stickers are drawn. */
  canSendStickers?: boolean | undefined;
  canCreatePoll?: boolean | undefined;
  onOpenInvite?: (() => void) | undefined;
  onOpenTopic?: (() => void) | undefined;
  onOpenPoll?: (() => void) | undefined;
  /** Where its tools are called otherwise than in channels. */
  names?: ComposerNames | undefined;
  /** Whether the dialog around it begins in its text. */
  beginsDialog?: boolean | undefined;
  /** In place of the channel's name. */
  placeholder?: string | undefined;
  /** Where there is no draft yet. */
  initialBody?: string | undefined;
  /** What is written and attached belongs to this, and goes along into another channel. */
  draftPlace?: DraftPlace | undefined;
  /** Whom the writer can choose as soon as they have typed "@". */
  listNearbyPeople?: (() => readonly MentionCandidate[]) | undefined;
  /** Null where nobody can be mentioned. */
  mentionSurface?: MentionSurface | null | undefined;
  mentionCommunityName?: string | null | undefined;
}
