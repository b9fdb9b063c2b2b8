import { useRef, useState } from 'react';
import type { Loaded } from '#core/loading/useLoaded.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { Menu } from '#ui/layers/Menu.tsx';
import type { MenuItems } from '#ui/layers/MenuPopup.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { MoveButtons } from '#ui/lists/MoveButtons.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { describeRecording, isBeingMade, isReplayShowcaseEligible } from '../../clips/clipMedia.ts';
import type { ClipReplay, ReplayAudience, ReplayItem } from '../../clips/clipRecords.ts';
import { clipsService } from '../../clips/clipsService.ts';
import { clipsText } from '../../texts/clipsText.ts';
import { useDeleteRecording } from '../useDeleteRecording.ts';
import './ArrangeReplays.css';

interface ArrangeReplaysProps {
  owner: string;
  /** Nothing can be changed before it is known: a change stores the whole list. */
  featured: Loaded<readonly ReplayItem[]>;
  others: readonly ReplayItem[];
  /** Those that nobody else finds. */
  hidden: readonly ClipReplay[];
  onOpen: (replay: ClipReplay) => void;
  /** After a recording has found other people, or is gone. */
  onChange: () => void;
  onClose: () => void;
}

const mostFeatured = 12;

/** Which recordings stand in front on one's profile, in which order, and which aren't there at all. Each change holds at once. */
export function ArrangeReplays({ owner, featured, others, hidden, onOpen, onChange, onClose }: ArrangeReplaysProps) {
  const { t, locale } = clipsText.useTexts();
  const [isBusy, setBusy] = useState(false);
  const isSaving = useRef(false);

  async function change(request: () => Promise<ServiceResult>, onDone: () => void) {
    // Two presses in one moment would both begin with the same list.
    if (isSaving.current) return;
    isSaving.current = true;
    setBusy(true);
    const answer = await request();
    isSaving.current = false;
    setBusy(false);
    if (answer.ok) onDone();
    // Many have left by now, and would believe that nobody else finds their recording any more.
    else pushFailure(answer.error);
  }
  const setAudience = (id: string, audience: ReplayAudience) =>
    void change(() => clipsService.setReplayProfile(id, audience), onChange);
  /** The hidden one that others are to find, and where that was pressed: it may come from a closed room. */
  const [shared, setShared] = useState<{ readonly replay: ClipReplay; readonly anchor: Element }>();
  function listAudiences({ id, communityName }: ClipReplay): MenuItems {
    const choice = (audience: ReplayAudience, label: string) => ({ label, onSelect: () => setAudience(id, audience) });
    return [
      choice('PUBLIC', t('ended.PUBLIC')),
      choice('FOLLOWERS', t('ended.FOLLOWERS')),
      ...(communityName ? [choice('COMMUNITY', t('ended.COMMUNITY', { community: communityName }))] : []),
    ];
  }
  const deleteRecording = useDeleteRecording();
  const deleteButton = (replay: ReplayItem | ClipReplay) => (
    <IconButton
      size="s"
      icon="trash"
      label={t('delete.one', replay)}
      disabled={isBusy}
      onClick={async () => {
        if (!(await deleteRecording(replay))) return;
        featured.update(all => all.filter(({ id }) => id !== replay.id));
        onChange();
      }}
    />
  );

  return (
    <Dialog open title={t('showcase.title')} onClose={onClose}>
      <WhenLoaded loaded={featured}>
        {all => {
          const save = (next: readonly ReplayItem[]) =>
            void change(
              () =>
                clipsService.saveReplayShowcase(
                  owner,
                  next.map(({ id }) => id),
                ),
              () => featured.update(() => next),
            );
          const swap = (at: number) => save(all.with(at, all[at + 1]!).with(at + 1, all[at]!));
          const isFull = all.length >= mostFeatured;
          return (
            <>
              <ol>
                {all.map((replay, at) => (
                  <li key={replay.id}>
                    <ListRow
                      title={replay.title}
                      detail={describeRecording(replay, locale)}
                      end={
                        <span className="clips-arrange">
                          <MoveButtons
                            up={t('showcase.up', replay)}
                            down={t('showcase.down', replay)}
                            canUp={!isBusy && at > 0}
                            canDown={!isBusy && at < all.length - 1}
                            onMove={direction => swap(direction === 'up' ? at - 1 : at)}
                          />
                          <IconButton
                            size="s"
                            icon="close"
                            label={t('showcase.remove', replay)}
                            disabled={isBusy}
                            onClick={() => save(all.filter(({ id }) => id !== replay.id))}
                          />
                          {deleteButton(replay)}
                        </span>
                      }
                    />
                  </li>
                ))}
              </ol>
              {isFull && <Notice>{t('showcase.full')}</Notice>}
              <ul>
                {others.map(replay => (
                  <li key={replay.id}>
                    <ListRow
                      title={replay.title}
                      detail={
                        isBeingMade(replay.state ?? '') ? t('state.processing') : describeRecording(replay, locale)
                      }
                      end={
                        <span className="clips-arrange">
                          <Button
                            size="s"
                            disabled={isBusy || isFull || !isReplayShowcaseEligible(replay)}
                            onClick={() => save([replay, ...all])}
                          >
                            {t('showcase.add')}
                          </Button>
                          <IconButton
                            size="s"
                            icon="eyeOff"
                            label={t('library.remove', replay)}
                            disabled={isBusy}
                            onClick={() => setAudience(replay.id, 'PRIVATE')}
                          />
                          {deleteButton(replay)}
                        </span>
                      }
                    />
                  </li>
                ))}
                {hidden.map(replay => (
                  <li key={replay.id}>
                    <ListRow
                      title={replay.title}
                      detail={`${t('ended.PRIVATE')} · ${describeRecording(replay, locale)}`}
                      end={
                        <span className="clips-arrange">
                          <IconButton
                            size="s"
                            icon="play"
                            label={t('card.open', replay)}
                            onClick={() => onOpen(replay)}
                          />
                          <Button
                            size="s"
                            aria-haspopup="menu"
                            disabled={isBusy}
                            onClick={({ currentTarget: anchor }) => setShared({ replay, anchor })}
                          >
                            {t('ended.add')}
                          </Button>
                          {deleteButton(replay)}
                        </span>
                      }
                    />
                  </li>
                ))}
              </ul>
            </>
          );
        }}
      </WhenLoaded>
      <Menu
        anchor={shared?.anchor ?? null}
        items={shared ? listAudiences(shared.replay) : []}
        label={t('ended.audience')}
        onClose={() => setShared(undefined)}
      />
    </Dialog>
  );
}
