import { useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { RadioGroup } from '#ui/choices/RadioGroup.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { CommunityFace } from '../CommunityFace.tsx';
import type { ListPlaces, SharePlace } from './sharePlace.ts';
import './PlacePicker.css';

interface PlacePickerProps {
  way: 'message' | 'community';
  list: ListPlaces;
  chosenId: string | undefined;
  disabled: boolean;
  onChoose(place: SharePlace | undefined): void;
}

const longestSearch = 80;

/** Chooses one of many people, or of many channels. */
export function PlacePicker({ way, list, chosenId, disabled, onChoose }: PlacePickerProps) {
  const { t } = useTranslation('sharing');
  const [search, setSearch] = useState('');
  const [pages, setPages] = useState(1);
  const loaded = useLoaded(way, () => list(search, pages), search);
  useReloadAfter(pages, loaded.reload);

  function look(next: string) {
    setSearch(next);
    setPages(1);
    // Nobody sends to a place that they no longer see.
    onChoose(undefined);
  }
  function drawFace({ of }: SharePlace) {
    if (way === 'community') return <CommunityFace community={of} />;
    return <MemberAvatar userId={of.id} displayName={of.name} size={34} imageAlt="" />;
  }
  return (
    <div className="business-share-places">
      <SearchInput
        placeholder={t(`${way}.search`)}
        maxLength={longestSearch}
        value={search}
        disabled={disabled}
        onChange={look}
        // Otherwise it would send the form.
        onKeyDown={event => event.key === 'Enter' && event.preventDefault()}
      />
      <div>
        <WhenLoaded loaded={loaded} topic="sharing" skeleton={<Skeleton shape="row" rows={3} />}>
          {({ items, hasMore }) =>
            items.length ? (
              <>
                <RadioGroup
                  label={t(`${way}.choose`)}
                  options={items.map(({ id, name, detail }) => ({
                    value: id,
                    label: name || t('person'),
                    hint: detail,
                  }))}
                  value={chosenId ?? null}
                  disabled={disabled}
                  picture={({ value }) => drawFace(items.find(({ id }) => id === value)!)}
                  onChange={value => onChoose(items.find(({ id }) => id === value))}
                />
                {hasMore && (
                  <Button size="s" kind="quiet" disabled={disabled} onClick={() => setPages(last => last + 1)}>
                    {t(`${way}.more`)}
                  </Button>
                )}
              </>
            ) : (
              <p role="status">{t(search.trim() && way === 'message' ? 'message.noMatch' : `${way}.empty`)}</p>
            )
          }
        </WhenLoaded>
      </div>
    </div>
  );
}
