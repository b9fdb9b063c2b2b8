import { useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { MoreButton } from '#shell/notices/MoreButton.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { RadioGroup } from '#ui/choices/RadioGroup.tsx';
import { Field } from '#ui/fields/Field.tsx';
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
  const { t: tCommon } = useTranslation('common');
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
  const needsRules = loaded.state === 'failed' && loaded.error.code === 'RULES_ACCEPTANCE_REQUIRED';
  const field = (
    <SearchInput
      placeholder={t(`${way}.search`)}
      maxLength={longestSearch}
      value={search}
      disabled={disabled}
      onChange={look}
    />
  );
  return (
    <div className="business-share-places">
      <search aria-label={t(`${way}.searchAria`)}>
        {way === 'message' ? <Field label={t('message.choose')}>{field}</Field> : field}
      </search>
      <div>
        <WhenLoaded
          loaded={loaded}
          awaited={t(`${way}.loading`)}
          skeleton={<Skeleton shape="row" rows={3} />}
          failure={t(needsRules ? 'community.rulesFirst' : `${way}.unavailable`)}
          retryLabel={tCommon('action.tryAgain')}
        >
          {({ items, hasMore }) =>
            items.length ? (
              <>
                <RadioGroup
                  label={t(way === 'message' ? 'message.eligible' : 'community.choose')}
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
                  <MoreButton
                    size="s"
                    kind="quiet"
                    label={t(`${way}.more`)}
                    name={t(`${way}.moreAria`)}
                    disabled={disabled}
                    shown={items.length}
                    hasFailed={'error' in loaded && loaded.error !== undefined}
                    onMore={() => setPages(last => last + 1)}
                  />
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
