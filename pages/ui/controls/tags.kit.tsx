import type { KitSection } from '#ui/kit/kitSection.ts';
import { Labelled } from '#ui/kit/Labelled.tsx';
import { Count, Dot } from './Count.tsx';
import { Kbd } from './Kbd.tsx';
import { Tag } from './Tag.tsx';

const Tags = () => (
  <Labelled>
    <Count value={3} label="3 unread messages" />
    <Count value={128} />
    <Count value={12} calm />
    <Dot label="Unread" />
    <Tag tone="live">LIVE</Tag>
    <Tag tone="accent">New</Tag>
    <Tag>Draft</Tag>
    <Tag tone="info">BOT</Tag>
    <Tag tone="success" size="m">
      Resolved
    </Tag>
    <Tag tone="warning" size="m">
      Pending
    </Tag>
    <Tag tone="danger" size="m">
      Failed
    </Tag>
    <Tag tone="ember" size="m">
      Open
    </Tag>
    <Tag tone="rose" size="m">
      Gift
    </Tag>
    <Kbd>Ctrl</Kbd>
    <Kbd>K</Kbd>
  </Labelled>
);

export const section: KitSection = { title: 'Badges and tags', order: 440, Sample: Tags };
