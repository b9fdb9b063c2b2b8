import { memo, type ReactNode, use } from 'react';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { MoveButtons } from '#ui/lists/MoveButtons.tsx';
import { productText } from './productText.ts';

export type ItemAct = 'turn' | 'up' | 'down' | 'remove';

interface ItemToolsProps {
  /** By which its list knows the item. */
  id: string;
  name: string;
  /** What takes it out, where its name is said beside it. */
  removeLabel?: string;
  canUp: boolean;
  canDown: boolean;
  /** Always the same function, or each letter would draw all heads of a long list anew. */
  act(what: ItemAct, id: string): void;
}

/** Moves an item in its list, or takes it out. */
export function ItemTools({ id, name, removeLabel, canUp, canDown, act }: ItemToolsProps) {
  const { t } = productText.useTexts();
  return (
    <>
      {(canUp || canDown) && (
        <MoveButtons
          up={t('item.up', { name })}
          down={t('item.down', { name })}
          canUp={canUp}
          canDown={canDown}
          onMove={direction => act(direction, id)}
        />
      )}
      <IconButton
        size="s"
        icon="trash"
        label={removeLabel ?? t('item.remove', { name })}
        onClick={() => act('remove', id)}
      />
    </>
  );
}

interface ItemHeadProps extends ItemToolsProps {
  picture?: ReactNode;
  isOpen: boolean;
  /** It can't be kept as it is. */
  isFaulty: boolean;
}

/** What stands of an item while it is closed, and what can be done with the whole of it. */
export const ItemHead = memo(function ItemHead({
  id,
  name,
  picture,
  isOpen,
  isFaulty,
  canUp,
  canDown,
  act,
}: ItemHeadProps) {
  const { t } = productText.useTexts();
  return (
    <header>
      <h4 aria-level={4 - use(HeadingLift)}>
        <button type="button" aria-expanded={isOpen} onClick={() => act('turn', id)}>
          <Icon name="chevronRight" size="sm" />
          {picture}
          <span>{name}</span>
        </button>
      </h4>
      {isFaulty && <Icon name="warning" size="sm" filled title={t('item.faulty')} />}
      <ItemTools id={id} name={name} canUp={canUp} canDown={canDown} act={act} />
    </header>
  );
});
