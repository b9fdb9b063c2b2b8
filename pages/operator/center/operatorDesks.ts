import type { Fresh } from '#business/contract/businessCalls.ts';
import type { UiLanguageCode } from '#contract/languages.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { MessageKey } from '#i18n/locales/messages.ts';
import type { Load } from '#shell/kernel/feature.ts';
import { slot } from '#shell/kernel/slot.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import type { WorkspaceWork } from '#ui/navigationGuard/navigationGuard.ts';
import type { Admission } from './admission.ts';
import type { SendDecision } from './sending.ts';

export interface OperatorDeskProps {
  /**
   * Tells what would be lost, so that people are asked before they leave the desk. Always the same function. Decisions that
   * are on their way are known without it.
   */
  reportWork(work: WorkspaceWork): void;
}

export type DeskGroup = 'moderation' | 'business' | 'programs' | 'finance' | 'controls';

/** What waits at a desk for somebody to do it. */
export interface WaitingWork {
  readonly count: number;
  /** More may wait there, which couldn't be read. */
  readonly isPart?: boolean;
  /** What comes first, at most five. */
  readonly first: readonly {
    readonly id: string;
    readonly title: string;
    readonly urgency?: 'urgent' | 'high' | 'normal' | 'low' | undefined;
    /** As the backend writes times. */
    readonly since: string;
    /** The same as the desk's own list has it, where that begins with others and may not reach it. */
    readonly record?: object;
  }[];
}

/** What a desk says of a decision when nobody knows whether it was recorded: keys of the texts `reportDesks`. */
export interface DoubtWords {
  /** Behind what the operator pressed. */
  readonly doubt?: MessageKey<'reportDesks'>;
  readonly unclear: MessageKey<'reportDesks'>;
  /** The same while the record isn't open. */
  readonly unclearElsewhere?: MessageKey<'reportDesks'>;
  readonly again: MessageKey<'reportDesks'>;
}

/** One place of the operations center. Its screen stands on a sheet and brings a `DeskPage`, and an `Aside` if need be. */
export interface OperatorDesk {
  readonly namespace: string;
  /** Its own within the namespace. */
  readonly key: string;
  readonly group: DeskGroup;
  readonly icon: IconName;
  label(locale: UiLanguageCode): string;
  /**
   * Answers what this person may open, and until when that counts; the center asks again in time. Desks that share this
   * function share the answer.
   */
  readonly admit: () => Promise<ServiceResult<Fresh<Admission>>>;
  /** Only asked of those who may open the desk. */
  readonly readWaiting?: () => Promise<ServiceResult<Fresh<WaitingWork>>>;
  readonly load: Load<OperatorDeskProps>;
  /** Of desks that decide: what sends a decision from there again after a restart. */
  readonly loadSend?: () => Promise<SendDecision<never>>;
  /** Where it doesn't say it as most desks do. */
  readonly doubtWords?: DoubtWords;
}

/** Within a group the lowest order comes first. */
export const operatorDesks = slot<OperatorDesk>('operatorDesks');
