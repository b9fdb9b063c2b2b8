/*
 * Shows the emoji categories as a row of tabs of which one can be reached with the Tab key, while
 * arrows, Home and End move among them. Moving selects at once and takes the focus along. The
 * parent holds the selection.
 */
import { type KeyboardEvent, useRef } from 'react';
import { keysOf } from '#core/values/keysOf.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import type { PickerCategory } from './emojiOffer.ts';

/**
 * The tabs are made from these keys, and the type demands an icon for each category.
 */
const icons: Readonly<Record<PickerCategory, IconName>> = {
  frequent: 'clock',
  smileys: 'smile',
  gestures: 'raisedHand',
  nature: 'paw',
  food: 'pizza',
  travel: 'rocketLaunch',
  activities: 'football',
  objects: 'bulb',
  symbols: 'heart',
  flags: 'flag',
};
const categories = keysOf(icons);

interface CategoryTabsProps {
  /** Nothing while a search goes through all of them. */
  selected: PickerCategory | undefined;
  onSelect: (category: PickerCategory) => void;
}

export function CategoryTabs({ selected, onSelect }: CategoryTabsProps) {
  const { t } = useTranslation('messaging');
  const list = useRef<HTMLDivElement>(null);
  // During a search no tab is selected, so the first one stays reachable. Otherwise the Tab key
  // would skip the whole row.
  const reachable = selected ?? categories[0];

  function moveOn(event: KeyboardEvent) {
    // The buttons have to be the only children of the list, in the order of categories, because a
    // place among them serves as an index into both.
    const from = Array.from(list.current!.children).indexOf(event.target as Element);
    const { length } = categories;
    // The ends are joined: with ten tabs, ArrowRight on the last gives (9 + 1) % 10 = 0 and
    // ArrowLeft on the first gives (0 + 10 - 1) % 10 = 9.
    const to = { ArrowRight: (from + 1) % length, ArrowLeft: (from + length - 1) % length, Home: 0, End: length - 1 }[
      event.key
    ];
    // Compared with undefined because 0 is a valid place. Other keys keep their usual effect.
    if (to === undefined) return;
    event.preventDefault();
    onSelect(categories[to]!);
    (list.current!.children[to] as HTMLElement).focus();
  }

  return (
    <div ref={list} role="tablist" aria-label={t('emojiPicker.categories')} onKeyDown={moveOn}>
      {categories.map(category => (
        <button
          key={category}
          type="button"
          role="tab"
          aria-selected={category === selected}
          aria-label={t(`emojiPicker.${category}`)}
          data-tooltip={t(`emojiPicker.${category}`)}
          tabIndex={category === reachable ? 0 : -1}
          onClick={() => onSelect(category)}
        >
          <Icon name={icons[category]} size={18} filled={category === selected} />
        </button>
      ))}
    </div>
  );
}
