import { useRef, useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { ConfirmDialog } from '#ui/layers/ConfirmDialog.tsx';
import { moveBetweenStops, useOneTabStop } from '#ui/layout/oneTabStop.ts';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { ErrorRetryCard } from '#ui/notices/ErrorStateCard.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import type { CommunitySection, SectionedKind } from '../../channels/communitySection.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { sayFirstSection } from '../../rules/sayFirstWord.ts';
import { linkedItems } from '../linkedItems.ts';
import { SectionRow } from './SectionRow.tsx';
import { useFocusHeir } from './useFocusHeir.ts';
import { useSections } from './useSections.ts';
import './TextStructure.css';

interface AudioSectionsProps {
  community: WorkspaceCommunity;
  kind: SectionedKind;
}

/** What a radio or podcast community has in place of channels. */
export function AudioSections({ community, kind }: AudioSectionsProps) {
  const { id: communityId } = community;
  const counted = useShell().features.entriesOf(linkedItems);
  const linked = useLoaded(communityId, async () => {
    const count = await counted.find(one => one.kind === kind)?.load();
    return { ok: true, data: (await count?.(community)) ?? new Map<string, number>() };
  });
  const { t } = useTranslation('community');
  const { sections, isBusy, notice, missing, update, move, remove, restore } = useSections(communityId, kind);
  const [doomed, setDoomed] = useState<CommunitySection>();
  const column = useRef<HTMLUListElement>(null);
  useOneTabStop(column);
  useFocusHeir(column);
  if (missing) return <ErrorRetryCard {...missing} />;
  return (
    <div className="communities-structure">
      {notice && (
        <Notice tone={notice.isFault ? 'danger' : 'success'} icon={notice.isFault ? 'warning' : 'checkCircle'}>
          {notice.text}
        </Notice>
      )}
      <div className="communities-structure-new">
        <h3>{t('structure.sectionCount', { count: sections.length })}</h3>
        <Button icon="plus" onClick={restore}>
          {t('structure.restore')}
        </Button>
      </div>
      {isBusy && !sections.length && <Skeleton rows={4} />}
      <ul ref={column} onKeyDown={moveBetweenStops}>
        {sections.map((section, place) => (
          <SectionRow
            key={section.id}
            section={section}
            place={place}
            count={sections.length}
            linked={linked.state === 'there' ? linked.data.get(section.sectionType) : undefined}
            onUpdate={changes => update(section.id, changes)}
            onMove={direction => move(section, direction)}
            onDelete={() => setDoomed(section)}
          />
        ))}
      </ul>
      {doomed && (
        <ConfirmDialog
          open
          title={t('structure.deleteSection', { name: sayFirstSection(doomed.label, t) })}
          body={t('structure.deleteSectionHint')}
          verb={t('structure.confirmDelete')}
          tone="danger"
          onClose={() => setDoomed(undefined)}
          onConfirm={() => {
            setDoomed(undefined);
            remove(doomed);
          }}
        />
      )}
    </div>
  );
}
