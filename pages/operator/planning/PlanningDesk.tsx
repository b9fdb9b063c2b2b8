import { useState } from 'react';
import { useFresh } from '#business/contract/useFresh.ts';
import type { Loaded } from '#core/loading/useLoaded.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { followMedia } from '#ui/layout/followMedia.ts';
import { Panel } from '#ui/layout/Sheet.tsx';
import { PlanningPlaces } from '../../../ops-center/PlanningPlaces.tsx';
import { PlanningProvider } from '../../../ops-center/PlanningProvider.tsx';
import { PlanningTools } from '../../../ops-center/PlanningTools.tsx';
import { PlanningView } from '../../../ops-center/PlanningView.tsx';
import { planningTexts } from '../../../ops-center/planningTexts.ts';
import { DeskPage } from '../center/DeskPage.tsx';
import type { OperatorDeskProps, WaitingWork } from '../center/operatorDesks.ts';
import { readWaitingCreators, readWaitingPartners } from '../programs/readWaiting.ts';
import './PlanningDesk.css';

// By itself the planning page is a plain script, which can't wait for them.
await planningTexts.load(localizationService.getLanguage());

/** Beside the desks there is room for the views of the plan only in a wide window. */
const narrow = followMedia('(width < 1280px)');

const countOf = (loaded: Loaded<{ readonly data: WaitingWork }>) =>
  loaded.state === 'there' ? loaded.data.data.count : undefined;

/** The planning page within the operations center, which tells it how many applications wait. */
export function PlanningDesk({ reportWork }: OperatorDeskProps) {
  const { t } = useTranslation('operations');
  const { userId } = useShell();
  const isNarrow = useStoreValue(narrow);
  const [view, setView] = useState('overview');
  const creators = useFresh('creators', readWaitingCreators);
  const partners = useFresh('partners', readWaitingPartners);
  return (
    <PlanningProvider
      storageKey={`zuvan:planning:${userId}`}
      view={view}
      onGo={setView}
      isNarrow={isNarrow}
      measured={{ creatorApplications: countOf(creators), partnerApplications: countOf(partners) }}
      onWriting={dirty => reportWork({ dirty, pending: false })}
    >
      {!isNarrow && (
        <Panel className="operator-planning-views" label={t('planning')}>
          <PlanningTools />
          <PlanningPlaces />
        </Panel>
      )}
      <DeskPage
        className="operator-planning"
        onRefresh={() => {
          creators.reload();
          partners.reload();
        }}
      >
        {isNarrow && <PlanningTools />}
        <PlanningView />
      </DeskPage>
    </PlanningProvider>
  );
}
