import { useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { DataTable } from '#ui/data/DataTable.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { type OrganicDays, organicDays, organicMetrics, organicSources } from '../organicReport.ts';
import type { OwnerSectionProps } from '../ownerSections.ts';
import { reportPieces } from '../reportPieces.ts';
import { organicReportService } from './organicReportService.ts';
import { TrackedLinks } from './TrackedLinks.tsx';
import './OrganicReportTab.css';

/** How people find the business, and by which ways. */
export function OrganicReportTab({ business, mayChange, onWork, itemId }: OwnerSectionProps) {
  const { t, locale } = useTranslation('businessOwner');
  const { organizationId } = business;
  const [days, setDays] = useState<OrganicDays>(30);
  const loaded = useLoaded(`${organizationId} ${days}`, () => organicReportService.read(organizationId, days));
  const write = (count: bigint | null) => (count === null ? '—' : writeNumber(count, locale));
  return (
    <div className="business-owner-report">
      <header>
        <Segmented
          label={t('report.title')}
          value={String(days)}
          options={organicDays.map(count => ({ value: String(count), label: t('report.days', { count }) }))}
          onChange={chosen => setDays(organicDays.find(one => String(one) === chosen)!)}
        />
        <small>{t('report.aggregate')}</small>
      </header>
      <WhenLoaded loaded={loaded} topic="organicRefusal" skeleton={<Skeleton rows={6} />}>
        {({ totals, sources, canLink, links }) => (
          <>
            <Stats
              rows={organicMetrics.map(metric => ({ label: t(`report.${metric}`), value: write(totals[metric]) }))}
            />
            <DataTable
              label={t('report.sources')}
              columns={[
                { key: 'source', label: t('report.sources'), render: ({ id }) => t(`report.from.${id}`) },
                ...organicMetrics.map(metric => ({
                  key: metric,
                  label: t(`report.${metric}`),
                  align: 'end' as const,
                  render: ({ id }: { id: (typeof organicSources)[number] }) => write(sources[id][metric]),
                })),
              ]}
              rows={organicSources.map(id => ({ id }))}
            />
            <TrackedLinks
              organizationId={organizationId}
              links={links}
              mayCreate={canLink && mayChange}
              isPublic={business.publicSlug !== null}
              onWork={onWork}
              onCreated={created => loaded.update(report => ({ ...report, links: created }))}
            />
          </>
        )}
      </WhenLoaded>
      <SlotPlace slot={reportPieces} props={{ business, itemId }} />
    </div>
  );
}
