import { createContext, type ReactNode, use } from 'react';
import type { UiLanguageCode } from '#contract/languages.ts';
import type { PlanningState, PlanStore } from '../plan/planStore.ts';
import type { Stage, Status } from '../plan/vocabulary.ts';
import type { PlanningTranslator } from '../planningTexts.ts';
import type { ViewName } from './views.ts';

/** Which records the operations show. */
export interface Filter {
  readonly status?: Status | undefined;
  readonly stage?: Stage | undefined;
}

/** What the application counts, as long as the count is good. */
export type Measured = Readonly<Record<'creatorApplications' | 'partnerApplications', number | undefined>>;

interface Planning {
  readonly t: PlanningTranslator;
  readonly locale: UiLanguageCode;
  readonly plan: PlanningState;
  readonly save: PlanStore['save'];
  /** What was stored and can't be read any more. */
  readonly unread: string | undefined;
  forgetUnread(): void;
  /** This computer didn't keep the last change. */
  readonly isLost: boolean;
  readonly view: ViewName;
  /** Also narrows the operations, or shows them whole again. */
  go(view: ViewName, filter?: Filter): void;
  readonly filter: Filter;
  readonly query: string;
  search(query: string): void;
  /** Opens a dialog in place of the one that is open; null closes it. */
  show(dialog: ReactNode): void;
  /** Tells that somebody has begun to write, and when that is over. */
  reportWriting(isWriting: boolean): void;
  /** Nothing where the page stands alone. */
  readonly measured: Measured | undefined;
  /** There is no room for the views beside the page. */
  readonly isNarrow: boolean;
}

export const PlanningContext = createContext<Planning | undefined>(undefined);

export function usePlanning(): Planning {
  const planning = use(PlanningContext);
  if (!planning) throw new Error('This has to lie in a PlanningProvider.');
  return planning;
}
