import { type SubmitEvent, useRef, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Form } from '#ui/fields/Form.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { ConfirmDialog } from '#ui/layers/ConfirmDialog.tsx';
import { moveBetweenStops, useOneTabStop } from '#ui/layout/oneTabStop.ts';
import type { WorkspaceCategory } from '../../records/workspaceCommunity.ts';
import { isStoredCategory, titleOfCategory } from '../../rules/channelCategories.ts';
import type { StructureEditorProps } from '../CommunityStructureEditor.tsx';
import { firstOverrideChoice, OverrideEditor } from './OverrideEditor.tsx';
import { StructureCategoryCard } from './StructureCategoryCard.tsx';
import { useChangeQueue } from './useChangeQueue.ts';
import { useFocusHeir } from './useFocusHeir.ts';
import './TextStructure.css';

/** The categories and channels of a text community. */
export function TextStructure(props: StructureEditorProps) {
  const { community, onCreateCategory, onDeleteCategory } = props;
  const { t } = useTranslation('community');
  const { isBusy, run } = useChangeQueue();
  const [newName, setNewName] = useState('');
  const [doomed, setDoomed] = useState<WorkspaceCategory>();
  const [openChannelId, setOpenChannelId] = useState(props.openChannelId);
  const [choice, setChoice] = useState(() => firstOverrideChoice(community.roles));
  const column = useRef<HTMLDivElement>(null);
  useOneTabStop(column);
  useFocusHeir(column);
  const stored = community.categories.filter(isStoredCategory);

  function create(event: SubmitEvent) {
    event.preventDefault();
    const name = newName.trim();
    if (!name || isBusy) return;
    run(async () => {
      // Whoever goes on typing meanwhile keeps the next name.
      if (await onCreateCategory(name)) setNewName(current => (current.trim() === name ? '' : current));
    });
  }
  return (
    <div className="communities-structure">
      <Form className="communities-structure-new" onSubmit={create}>
        <TextInput
          maxLength={80}
          aria-label={t('category.new')}
          placeholder={t('category.new')}
          value={newName}
          onChange={setNewName}
        />
        <Button type="submit" icon="plus" disabled={!newName.trim()}>
          {t('structure.addCategory')}
        </Button>
      </Form>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: it hears the arrow keys of the rows inside */}
      <div ref={column} onKeyDown={moveBetweenStops}>
        {community.categories.map(category => (
          <StructureCategoryCard
            {...props}
            key={category.id}
            category={category}
            place={stored.indexOf(category)}
            storedCount={stored.length}
            run={run}
            onAskToDelete={() => setDoomed(category)}
            openChannelId={openChannelId}
            onToggleOverrides={id => setOpenChannelId(id === openChannelId ? undefined : id)}
            overrides={
              openChannelId && (
                <OverrideEditor
                  communityId={community.id}
                  channelId={openChannelId}
                  roles={community.roles}
                  choice={choice}
                  isBusy={isBusy}
                  run={run}
                  onChoose={setChoice}
                  onClose={() => setOpenChannelId(undefined)}
                />
              )
            }
          />
        ))}
      </div>
      {doomed && (
        <ConfirmDialog
          open
          title={t('structure.deleteSection', { name: titleOfCategory(doomed, t) })}
          body={t('structure.deleteCategoryHint')}
          verb={t('structure.confirmDelete')}
          tone="danger"
          onClose={() => setDoomed(undefined)}
          onConfirm={() => {
            setDoomed(undefined);
            run(() => onDeleteCategory(doomed.id));
          }}
        />
      )}
    </div>
  );
}
