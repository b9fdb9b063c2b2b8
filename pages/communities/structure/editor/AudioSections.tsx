import { useRef, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { ConfirmDialog } from '#ui/layers/ConfirmDialog.tsx';
import { moveBetweenStops, useOneTabStop } from '#ui/layout/oneTabStop.ts';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import type { CommunitySection, SectionedKind } from '../../channels/communitySection.ts';
import { SectionRow } from './SectionRow.tsx';
import { useFocusHeir } from './useFocusHeir.ts';
import { useSections } from './useSections.ts';
import './TextStructure.css';

/** What a radio or podcast community has in place of channels. */
export function AudioSections({ communityId, kind }: { communityId: string; kind: SectionedKind }) {
  const { t } = useTranslation('community');
  const { sections, isBusy, notice, update, move, remove, restore } = useSections(communityId, kind);
  const [doomed, setDoomed] = useState<CommunitySection>();
  const column = useRef<HTMLUListElement>(null);
  useOneTabStop(column);
  useFocusHeir(column);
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
            onUpdate={changes => update(section.id, changes)}
            onMove={direction => move(section, direction)}
            onDelete={() => setDoomed(section)}
          />
        ))}
      </ul>
      {doomed && (
        <ConfirmDialog
          open
          title={t('structure.deleteSection', { name: doomed.label })}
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
