import { type ReactNode, useEffect, useMemo, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { type Filter, type Measured, PlanningContext } from './frame/planningContext.ts';
import { toViewName } from './frame/views.ts';
import { createPlanStore } from './plan/planStore.ts';
import { planningTexts } from './planningTexts.ts';

interface PlanningProviderProps {
  /** Where the plan lies on this computer. */
  storageKey: string;
  /** The name of the open view; any other opens the first. */
  view: string;
  onGo: (view: string) => void;
  isNarrow: boolean;
  measured?: Measured | undefined;
  /** Tells whether somebody would lose what they are writing. */
  onWriting?: ((isWriting: boolean) => void) | undefined;
  children: ReactNode;
}

/** Holds the plan and what people see of it. The parts of the page lie in it, wherever their host puts them. */
export function PlanningProvider({
  storageKey,
  view,
  onGo,
  isNarrow,
  measured,
  onWriting,
  children,
}: PlanningProviderProps) {
  const { t, locale } = planningTexts.useTexts();
  const store = useMemo(() => createPlanStore(storageKey), [storageKey]);
  useEffect(() => store.follow(), [store]);
  const plan = useStoreValue(store);
  const unread = useStoreValue(store.unread);
  const [filter, setFilter] = useState<Filter>({});
  const [query, search] = useState('');
  const [dialog, show] = useState<ReactNode>(null);
  const [isLost, setLost] = useState(false);
  return (
    <PlanningContext
      value={{
        t,
        locale,
        plan,
        isLost,
        unread,
        forgetUnread: store.forgetUnread,
        view: toViewName(view),
        filter,
        query,
        search,
        show,
        measured,
        isNarrow,
        save(content, change) {
          const isKept = store.save(content, change);
          setLost(!isKept);
          return isKept;
        },
        go(next, narrowed = {}) {
          setFilter(narrowed);
          show(null);
          onGo(next);
        },
        reportWriting: isWriting => onWriting?.(isWriting),
      }}
    >
      {children}
      {dialog}
    </PlanningContext>
  );
}
