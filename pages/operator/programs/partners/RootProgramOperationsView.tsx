import { type ComponentType, useState } from 'react';
import type { Fresh } from '#business/contract/businessCalls.ts';
import { readPages } from '#business/contract/readPages.ts';
import { useFresh } from '#business/contract/useFresh.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { DataTable } from '#ui/data/DataTable.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { DeskPage } from '../../center/DeskPage.tsx';
import { useAccessCheck } from '../../center/useAccessCheck.ts';
import { useDeskState } from '../../center/useDeskState.ts';
import { useWantedRecord } from '../../center/useWantedRecord.ts';
import type { ProgramQueue } from '../programOperationsClient.ts';
import type { ProgramApplication } from '../programRecords.ts';
import { applicationTones } from './applicationTones.ts';
import type { ProgramPaneProps } from './useProgramSteps.ts';
import '../ProgramDesk.css';

interface ProgramListProps {
  desk: 'programApplications' | 'programNegotiations' | 'programSocialVerification' | 'programContracts';
  list: (afterId: string | null) => Promise<ServiceResult<Fresh<ProgramQueue>>>;
  /** What stands beside the list when an application is open. */
  Pane: ComponentType<ProgramPaneProps>;
}

/** The applications that wait at one desk. */
export function RootProgramOperationsView({ desk, list, Pane }: ProgramListProps) {
  const { t } = useTranslation('programs');
  const [pages, setPages] = useState(1);
  const [{ opened }, change] = useDeskState<{ opened: ProgramApplication | undefined }>({ opened: undefined });
  const loaded = useFresh(desk, () => readPages(pages, list));
  useReloadAfter(pages, loaded.reload);
  useAccessCheck(loaded);
  const items = loaded.state === 'there' ? loaded.data?.data.pages.flatMap(page => page.items) : undefined;
  useWantedRecord(
    items,
    ({ id }) => id,
    wanted => change({ opened: wanted }),
  );
  return (
    <>
      <DeskPage label={t(`title.${desk}`)} className="operator-programs" onRefresh={loaded.reload}>
        <p>{t(`intro.${desk}`)}</p>
        <ScrollArea>
          <WhenLoaded
            loaded={loaded}
            awaited={t('loading.queue')}
            skeleton={<Skeleton shape="line" rows={8} />}
            retryLabel={t('reopen')}
            topic="programRefusal"
          >
            {fresh => {
              if (!items?.length) return <EmptyRoom scene="shelf" title={t('noneWaiting')} />;
              return (
                <>
                  <DataTable<ProgramApplication>
                    label={t('queue')}
                    selectedId={opened?.id}
                    onOpen={wanted => change({ opened: wanted })}
                    rows={items}
                    columns={[
                      {
                        key: 'name',
                        label: t('field.applicant'),
                        render: ({ content, programKind }) => content.displayName || t(`kind.${programKind}`),
                      },
                      {
                        key: 'kind',
                        label: t('field.appliesAs'),
                        priority: 3,
                        render: ({ programKind }) => t(`kind.${programKind}`),
                      },
                      {
                        key: 'status',
                        label: t('field.status'),
                        render: ({ status }) => (
                          <Tag size="m" tone={applicationTones[status]}>
                            {t(`status.${status}`)}
                          </Tag>
                        ),
                      },
                      {
                        key: 'updated',
                        label: t('field.updated'),
                        align: 'end',
                        priority: 2,
                        render: ({ updatedAt }) => dateTimeService.formatCompactDateTime(updatedAt),
                      },
                    ]}
                  />
                  {fresh?.data.hasMore && <Button onClick={() => setPages(pages + 1)}>{t('more')}</Button>}
                </>
              );
            }}
          </WhenLoaded>
        </ScrollArea>
      </DeskPage>
      {opened && (
        <Pane
          key={opened.id}
          application={opened}
          onChanged={loaded.reload}
          onClose={() => change({ opened: undefined })}
        />
      )}
    </>
  );
}
