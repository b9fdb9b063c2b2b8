import { type ReactNode, useRef, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { dragOf, useDrop } from '#ui/layout/dragging.ts';
import { listWorkspaceChannels } from '../../joined/workspaceChannels.ts';
import type { WorkspaceCategory } from '../../records/workspaceCommunity.ts';
import { isClosedChannel } from '../../rules/channelAccess.ts';
import { isStoredCategory, titleOfCategory } from '../../rules/channelCategories.ts';
import { hasCommunityPermission } from '../../rules/communityPermissions.ts';
import type { StructureEditorProps } from '../CommunityStructureEditor.tsx';
import { PlaceButtons } from '../PlaceButtons.tsx';
import { RenameField } from './RenameField.tsx';
import { StructureChannelRow } from './StructureChannelRow.tsx';

interface StructureCategoryCardProps extends StructureEditorProps {
  category: WorkspaceCategory;
  /** Among the categories that the community itself keeps. */
  place: number;
  storedCount: number;
  run(change: () => Promise<unknown>): void;
  onAskToDelete(): void;
  /** The channel that shows its overrides, and these. */
  openChannelId: string | undefined;
  overrides: ReactNode;
  onToggleOverrides(channelId: string): void;
}

export function StructureCategoryCard(props: StructureCategoryCardProps) {
  const { community, access, category, place, storedCount, run, onAskToDelete } = props;
  const { openChannelId, overrides, onToggleOverrides } = props;
  const { t } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const [isRenaming, setRenaming] = useState(false);
  const edit = useRef<HTMLButtonElement>(null);
  const { id, channels } = category;
  const isStored = isStoredCategory(category);
  const name = titleOfCategory(category, t);
  const isLastChannel = listWorkspaceChannels(community).length < 2;

  const bring = (channelId: string, nextId: string | undefined) =>
    run(() => props.onBringChannel(channelId, { categoryId: id, nextId }));
  const drop = useDrop(
    {
      channel: channelId => bring(channelId, channels[0]?.id),
      category: categoryId => run(() => props.onBringCategory(categoryId, id)),
    },
    'onto',
  );

  function finishRenaming(next?: string) {
    edit.current?.focus();
    setRenaming(false);
    if (next && next !== name) run(() => props.onRenameCategory(id, next));
  }
  return (
    <section aria-label={name}>
      <header
        className="communities-structure-row"
        data-arrow-stop
        {...(isStored && { ...drop, ...(!isRenaming && dragOf('category', id)) })}
      >
        {isRenaming ? (
          <RenameField name={name} onDone={finishRenaming} />
        ) : (
          <h3>
            {name}
            <small>{t('wizard.channelCount', { count: channels.length })}</small>
          </h3>
        )}
        {isStored && (
          <div className="communities-structure-tools">
            <PlaceButtons
              name={name}
              place={place}
              count={storedCount}
              onMove={direction => run(() => props.onMoveCategory(id, direction))}
            />
            <IconButton
              icon="trash"
              size="s"
              label={tCommon('action.delete')}
              disabled={storedCount < 2}
              onClick={onAskToDelete}
            />
            <IconButton
              ref={edit}
              icon="edit"
              data-rests
              size="s"
              label={tCommon('action.edit')}
              pressed={isRenaming}
              onClick={() => setRenaming(true)}
            />
          </div>
        )}
      </header>
      <ul>
        {channels.map((channel, index) => (
          <StructureChannelRow
            key={channel.id}
            channel={channel}
            place={index}
            count={channels.length}
            isLastChannel={isLastChannel}
            isClosed={isClosedChannel(channel, community)}
            isOpen={channel.id === openChannelId}
            onMove={isStored ? direction => run(() => props.onMoveChannel(id, channel.id, direction)) : undefined}
            onDrop={
              isStored
                ? (channelId, side) => bring(channelId, (side === 'before' ? channel : channels[index + 1])?.id)
                : undefined
            }
            onToggleOverrides={
              hasCommunityPermission(access, 'managePermissionOverrides')
                ? () => onToggleOverrides(channel.id)
                : undefined
            }
            onEdit={() => props.onEditChannel(channel)}
            onDelete={access.isOwner ? () => props.onDeleteChannel(channel) : undefined}
          >
            {overrides}
          </StructureChannelRow>
        ))}
      </ul>
      {isStored && (
        <Button kind="quiet" size="s" icon="plus" onClick={() => props.onCreateChannel(id)}>
          {t('structure.createIn', { name })}
        </Button>
      )}
    </section>
  );
}
