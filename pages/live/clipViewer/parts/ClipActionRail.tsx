import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { MenuButton } from '#ui/layers/Menu.tsx';
import type { ClipItem } from '../../clips/clipRecords.ts';
import { clipScreensText } from '../../texts/clipScreensText.ts';
import { clipsText } from '../../texts/clipsText.ts';
import { RailButton } from './RailButton.tsx';
import './ClipActionRail.css';

type Act = (clip: ClipItem) => void;

export interface ClipActions {
  readonly onLike: Act;
  readonly onComments: Act;
  readonly onShare: Act;
  readonly onSave: Act;
  readonly onReport: Act;
  readonly onShowLess: Act;
  readonly onRemove: Act;
}

interface ClipActionRailProps {
  item: ClipItem;
  actions: ClipActions;
}

/** What one can do with a clip. */
export function ClipActionRail({ item, actions }: ClipActionRailProps) {
  const { t, locale } = clipScreensText.useTexts();
  const { t: words } = clipsText.useTexts();
  const count = (value: number | null) => (value === null ? undefined : writeNumber(value, locale));
  const act = (name: keyof ClipActions) => () => actions[name](item);
  const showLess = t('viewer.showLess', { name: item.creatorName });
  return (
    <fieldset className="clips-rail" aria-label={t('viewer.actions')}>
      <RailButton
        icon="heart"
        label={words('card.like')}
        caption={count(item.likeCount)}
        pressed={item.liked}
        onClick={act('onLike')}
      />
      <RailButton
        icon="messageCircle"
        label={words('card.comments')}
        caption={count(item.commentCount)}
        onClick={act('onComments')}
      />
      <RailButton icon="share" label={words('card.share')} caption={words('card.share')} onClick={act('onShare')} />
      <RailButton
        icon="bookmark"
        label={words('card.save')}
        caption={words('card.save')}
        pressed={item.saved}
        onClick={act('onSave')}
      />
      <MenuButton
        className="clips-rail-more"
        icon="more"
        label={t('viewer.more')}
        items={[
          ...(item.canRemove
            ? []
            : [
                { icon: 'flag', label: t('viewer.report'), onSelect: act('onReport') } as const,
                { icon: 'eyeOff', label: showLess, onSelect: act('onShowLess') } as const,
              ]),
          { icon: 'link', label: t('viewer.copyLink'), onSelect: act('onShare') },
          ...(item.canRemove
            ? [{ icon: 'trash', label: t('viewer.remove'), tone: 'danger', onSelect: act('onRemove') } as const]
            : []),
        ]}
      />
    </fieldset>
  );
}
