import { type ReactNode, useState } from 'react';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import './ItemList.css';
import { productText } from './productText.ts';

interface ItemListProps<Item> {
  items: readonly Item[];
  onChange(items: readonly Item[]): void;
  /** What an item is called in its list. */
  titleOf(item: Item, index: number): string;
  /** Undefined where items come from elsewhere. */
  add?: { readonly label: string; make(): Item } | undefined;
  /** Stands before an item's title. */
  picture?: (item: Item) => ReactNode;
  children(item: Item, change: (changes: Partial<Item>) => void): ReactNode;
}

/** Things that somebody lists, describes and puts in order. */
export function ItemList<Item>({ items, onChange, titleOf, add, picture, children }: ItemListProps<Item>) {
  const { t } = productText.useTexts();
  const keyOf = (item: Item, index: number) => {
    const { id, mediaId } = item as { id?: string; mediaId?: string };
    return id ?? mediaId ?? String(index);
  };
  // One alone is what somebody came for. Of several, the names lead to the right one.
  const [open, setOpen] = useState<readonly string[]>(() => (items.length === 1 ? items.map(keyOf) : []));
  const turn = (key: string) => setOpen(open.includes(key) ? open.filter(one => one !== key) : [...open, key]);
  function append(item: Item) {
    onChange([...items, item]);
    setOpen([...open, keyOf(item, items.length)]);
  }
  function move(index: number, by: 1 | -1) {
    const next = [...items];
    next.splice(index + by, 0, ...next.splice(index, 1));
    onChange(next);
  }
  return (
    <div className="business-items">
      {items.map((item, index) => {
        const name = titleOf(item, index);
        const key = keyOf(item, index);
        const isOpen = open.includes(key);
        return (
          <fieldset key={(item as { id?: string; mediaId?: string }).id ?? index} aria-label={name}>
            <header>
              <h4>
                <button type="button" aria-expanded={isOpen} onClick={() => turn(key)}>
                  <Icon name="chevronRight" size="sm" />
                  {picture?.(item)}
                  <span>{name}</span>
                </button>
              </h4>
              {items.length > 1 && (
                <>
                  <IconButton
                    size="s"
                    icon="arrowUp"
                    label={t('item.up', { name })}
                    disabled={!index}
                    onClick={() => move(index, -1)}
                  />
                  <IconButton
                    size="s"
                    icon="arrowDown"
                    label={t('item.down', { name })}
                    disabled={index === items.length - 1}
                    onClick={() => move(index, 1)}
                  />
                </>
              )}
              <IconButton
                size="s"
                icon="trash"
                label={t('item.remove', { name })}
                onClick={() => onChange(items.toSpliced(index, 1))}
              />
            </header>
            {/* It stays, so that nothing half typed is lost. */}
            <div hidden={!isOpen}>
              {children(item, changes => onChange(items.with(index, { ...item, ...changes })))}
            </div>
          </fieldset>
        );
      })}
      {add && (
        <Button icon="plus" size="s" onClick={() => append(add.make())}>
          {add.label}
        </Button>
      )}
    </div>
  );
}
