import type { ReactNode } from 'react';
import type { Fresh } from '#business/contract/businessCalls.ts';
import type { Loaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import { DeskPane } from '../../center/DeskPane.tsx';
import { WhenAdmitted } from '../../center/WhenAdmitted.tsx';
import type { ProgramApplication } from '../programRecords.ts';
import { applicationTones } from './applicationTones.ts';
import { Declaration, InformationRequest, TermsFacts } from './ProgramFacts.tsx';

interface ProgramPaneProps<Data> {
  application: ProgramApplication;
  loaded: Loaded<Fresh<Data>>;
  /** Nobody has looked yet whose accounts they name. */
  isUnproven?: boolean;
  foot: ReactNode;
  onClose: () => void;
  children: (data: Data) => ReactNode;
}

/** One application of a partner: who it is, how it stands, what they tell, and what the desk shows besides. */
export function ProgramPane<Data>(props: ProgramPaneProps<Data>) {
  const { t } = useTranslation('programs');
  const { application, loaded, isUnproven, foot, onClose, children } = props;
  const { content, programKind, status, revision, firstOffer, informationRequest } = application;
  return (
    <DeskPane title={content.displayName || t('details')} foot={foot} onClose={onClose}>
      <p className="operator-pane-tags">
        <Tag size="m" tone={applicationTones[status]}>
          {t(`status.${status}`)}
        </Tag>
        <Tag size="m">{t(`kind.${programKind}`)}</Tag>
        <Tag size="m">
          {t('field.revision')} {revision}
        </Tag>
      </p>
      <WhenAdmitted loaded={loaded} awaited={t('loading.application')} retryLabel={t('reopen')} topic="programRefusal">
        {({ data }) => (
          <>
            <Declaration application={application} isUnproven={isUnproven} />
            {firstOffer && <TermsFacts title={t('terms.first')} terms={firstOffer} />}
            {informationRequest && <InformationRequest {...informationRequest} />}
            {children(data)}
          </>
        )}
      </WhenAdmitted>
    </DeskPane>
  );
}
