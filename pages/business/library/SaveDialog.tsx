import { useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { useCoreSocialError } from '#shell/notices/socialError.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Form } from '#ui/fields/Form.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { ListHeading } from '#ui/lists/ListHeading.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { useFresh } from '../contract/useFresh.ts';
import type { LibraryTarget } from './libraryRecords.ts';
import { type LibraryOverview, libraryService } from './libraryService.ts';
import { useLibraryChanges } from './useLibraryChanges.ts';
import './SaveDialog.css';

interface SaveDialogProps extends DialogProps {
  target: LibraryTarget;
  onChanged(): void;
}

/** Where somebody keeps a product: nowhere, among all that they have saved, or in collections as well. */
export function SaveDialog({ target, onChanged, onClose }: SaveDialogProps) {
  const { t } = useTranslation('keeping');
  const { t: tCommon } = useTranslation('common');
  const { navigation } = useShell();
  const explain = useCoreSocialError();
  const read = () => libraryService.readOverview(target);
  const library = useFresh('library', read);
  const version = library.state === 'there' ? library.data.data.libraryVersion : undefined;
  const { change, underWay, refusal } = useLibraryChanges(target, version, async () => {
    const answer = await read();
    if (answer.ok) library.update(() => answer.data);
    else library.reload();
    onChanged();
  });
  const [name, setName] = useState('');
  const isAmongSaved = navigation.getSnapshot().view === 'savedProducts';
  const isSaved = library.state === 'there' && library.data.data.target?.saved === true;

  /** Whoever opens this has pressed "Save": so it is saved first, which can be taken back here. */
  const [hasBegun, setBegun] = useState(false);
  const begin = useEffectEvent(async () => {
    const product = library.state === 'there' ? library.data.data.target : null;
    if (product?.availability === 'available' && !product.saved) await change({ do: 'save', isSaved: true });
    setBegun(true);
  });
  const isKnown = version !== undefined;
  useEffect(() => {
    if (isKnown && !hasBegun) void begin();
  }, [isKnown, hasBegun]);

  async function create() {
    if (name.trim() && (await change({ do: 'create', name }))?.ok) setName('');
  }
  function draw({ target: product, collections }: LibraryOverview) {
    const isThere = product?.availability === 'available';
    const isWanted = underWay?.do === 'save' ? underWay.isSaved : isSaved;
    const isIn = ({ id, selected }: (typeof collections)[number]) =>
      underWay?.do === 'sort' && underWay.collectionId === id ? underWay.isIn : selected;
    return (
      <>
        {!isThere && <Notice tone="warning">{t('save.outdated')}</Notice>}
        <Switch
          label={t('save.all')}
          hint={collections.some(isIn) ? t('save.leavesCollections') : undefined}
          checked={isWanted}
          disabled={!isThere && !isSaved}
          onChange={wanted => void change({ do: 'save', isSaved: wanted })}
        />
        <section>
          {collections.length > 0 && <ListHeading title={t('collections.own')} />}
          {collections.map(collection => (
            <Switch
              key={collection.id}
              label={collection.name}
              hint={t('collections.count', { count: collection.itemCount })}
              checked={isIn(collection)}
              disabled={!isThere && !isIn(collection)}
              onChange={wanted => void change({ do: 'sort', collectionId: collection.id, isIn: wanted })}
            />
          ))}
        </section>
        {isThere && (
          <Form
            aria-label={t('collections.new')}
            onSubmit={event => {
              event.preventDefault();
              void create();
            }}
          >
            <TextInput
              maxLength={80}
              aria-label={t('collections.name')}
              placeholder={t('collections.new')}
              value={name}
              onChange={setName}
            />
            <IconButton
              type="submit"
              icon="plus"
              label={t('collections.create')}
              disabled={!name.trim()}
              busy={underWay?.do === 'create'}
            />
          </Form>
        )}
      </>
    );
  }
  return (
    <Dialog
      open
      size="s"
      className="business-save"
      kicker={t('save.private')}
      title={t('save.title')}
      actions={
        <>
          {refusal && (
            <Notice tone="danger" icon="warning">
              {explain(refusal, true, 'library')}
            </Notice>
          )}
          {isSaved && !isAmongSaved && (
            <Button
              kind="quiet"
              onClick={() => {
                onClose();
                void navigation.open('savedProducts');
              }}
            >
              {t('save.seeAll')}
            </Button>
          )}
          <Button kind="primary" onClick={onClose}>
            {tCommon('action.done')}
          </Button>
        </>
      }
      onClose={onClose}
    >
      <WhenLoaded loaded={library} skeleton={<Skeleton rows={3} />} topic="library">
        {({ data }) => (hasBegun ? draw(data) : <Skeleton rows={3} />)}
      </WhenLoaded>
    </Dialog>
  );
}
