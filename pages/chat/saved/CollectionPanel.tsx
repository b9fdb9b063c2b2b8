import { type SubmitEvent, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Count } from '#ui/controls/Count.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Form } from '#ui/fields/Form.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { PathItem } from '#ui/layout/PathItem.tsx';
import { PathNav } from '#ui/layout/PathNav.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Panel } from '#ui/layout/Sheet.tsx';
import { SavedKinds } from './SavedKinds.tsx';
import './CollectionPanel.css';

interface CollectionPanelProps {
  collections: readonly { readonly id: string; readonly name: string }[];
  selectedId: string | undefined;
  /** Of one collection, or of all. */
  countItems: (collectionId?: string) => number;
  isBusy: boolean;
  onSelect: (collectionId: string | undefined) => void;
  /** Answers whether the collection is there now: only then is its name gone from the field. */
  onCreate: (name: string) => Promise<boolean>;
}

/** The collections into which somebody sorts what they keep, for every kind of thing. */
export function CollectionPanel({
  collections,
  selectedId,
  countItems,
  isBusy,
  onSelect,
  onCreate,
}: CollectionPanelProps) {
  const { t } = useTranslation('feed');
  const [name, setName] = useState('');
  async function create(event: SubmitEvent) {
    event.preventDefault();
    if (name.trim() && !isBusy && (await onCreate(name))) setName('');
  }
  return (
    <Panel label={t('approvedSocial.collections')}>
      <SavedKinds />
      <PathNav label={t('approvedSocial.collections')} next="page">
        <ScrollArea overlay>
          <PathItem
            icon="bookmark"
            current={!selectedId}
            end={<Count calm value={countItems()} />}
            onClick={() => onSelect(undefined)}
          >
            {t('prototype.all')}
          </PathItem>
          {collections.map(collection => (
            <PathItem
              key={collection.id}
              icon="stack"
              current={collection.id === selectedId}
              end={<Count calm value={countItems(collection.id)} />}
              onClick={() => onSelect(collection.id)}
            >
              {collection.name}
            </PathItem>
          ))}
        </ScrollArea>
      </PathNav>
      <Form
        className="chat-kept-new"
        aria-label={t('approvedSocial.newCollection')}
        onSubmit={event => void create(event)}
      >
        <TextInput
          maxLength={80}
          aria-label={t('approvedSocial.newCollection')}
          placeholder={t('approvedSocial.newCollection')}
          value={name}
          onChange={setName}
        />
        <IconButton
          type="submit"
          icon="plus"
          label={t('approvedSocial.newCollection')}
          disabled={!name.trim() || isBusy}
        />
      </Form>
    </Panel>
  );
}
