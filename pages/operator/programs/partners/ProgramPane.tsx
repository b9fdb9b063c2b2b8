import type { ReactNode } from 'react';
import type { Fresh } from '#business/contract/businessCalls.ts';
import type { Loaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { DeskPane } from '../../center/DeskPane.tsx';
import type { ProgramApplication } from '../programRecords.ts';
import { applicationTones } from './applicationTones.ts';

interface ProgramPaneProps<Data> {
  application: ProgramApplication;
  loaded: Loaded<Fresh<Data>>;
  foot: ReactNode;
  onClose: () => void;
  children: (data: Data) => ReactNode;
}

/** One application of a partner: who it is, how it stands, and what the desk shows of it. */
export function ProgramPane<Data>({ application, loaded, foot, onClose, children }: ProgramPaneProps<Data>) {
  const { t } = useTranslation('programs');
  const { content, programKind, status, revision, originalSubmissionSnapshotId, currentSnapshotId } = application;
  return (
    <DeskPane title={content.displayName || t('details')} foot={foot} onClose={onClose}>
      <p className="operator-pane-tags">
        <Tag size="m" tone={applicationTones[status]}>
          {t(`status.${status}`)}
        </Tag>
        <Tag size="m">{t(`kind.${programKind}`)}</Tag>
      </p>
      <WhenLoaded loaded={loaded} topic="programRefusal">
        {({ data }) => (
          <>
            {children(data)}
            <KeyValue
              rows={[
                { label: t('field.revision'), value: revision },
                ...(originalSubmissionSnapshotId
                  ? [{ label: t('field.firstSnapshot'), value: <bdi>{originalSubmissionSnapshotId}</bdi> }]
                  : []),
                ...(currentSnapshotId
                  ? [{ label: t('field.currentSnapshot'), value: <bdi>{currentSnapshotId}</bdi> }]
                  : []),
              ]}
            />
          </>
        )}
      </WhenLoaded>
    </DeskPane>
  );
}
