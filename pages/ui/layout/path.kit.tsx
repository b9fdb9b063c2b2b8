/*
 * Shows the path at work: a rail of communities and a group of channels, each with one current
 * entry that a press changes. The two choices are separate pieces of state, so another community
 * leaves both the channel list and the chosen channel as they were.
 */
import { useState } from 'react';
import { IconButton } from '#ui/controls/IconButton.tsx';
import type { KitSection } from '#ui/kit/kitSection.ts';
import { places } from '#ui/kit/samples.ts';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import { PathGroup } from './PathGroup.tsx';
import { PathItem, PathTile } from './PathItem.tsx';
import { PathNav } from './PathNav.tsx';
import { Page, Panel, Sheet } from './Sheet.tsx';
import './path.kit.css';

function Path() {
  // Compared with the ids of the communities; a value that matches none leaves no tile current.
  const [place, setPlace] = useState('aurora6');
  const [channel, setChannel] = useState('build-log');
  const [open, setOpen] = useState(true);
  // Props to spread on an item, with the name as both its key and its text. While `build-log` is
  // chosen, `item('materials')` has `current` false; pressing it stores `materials`, and the next
  // render turns the two around.
  const item = (name: string) => ({ current: channel === name, onClick: () => setChannel(name), children: name });
  return (
    <div className="ui-kit-path">
      <PathNav label="Communities" next="panel">
        {[places.aurora, places.pixel, places.neva, places.camp].map(community => (
          <PathTile
            key={community.id}
            label={community.name}
            current={community.id === place}
            unread={community === places.camp}
            onClick={() => setPlace(community.id)}
          >
            <PlaceMark community={community} />
          </PathTile>
        ))}
      </PathNav>
      <Sheet>
        <Panel>
          <PathNav label="Channels" next="page">
            <PathGroup
              title="Workshop"
              open={open}
              onToggle={() => setOpen(!open)}
              action={<IconButton icon="plus" label="Create channel" size="s" />}
            >
              <PathItem icon="megaphone" unread {...item('announcements')} />
              <PathItem icon="hash" {...item('build-log')} />
              <PathItem icon="hash" count={2} {...item('design-reviews')} />
              <PathItem icon="hash" end={<small>Draft</small>} {...item('materials')} />
            </PathGroup>
          </PathNav>
        </Panel>
        <Page>What you chose takes the colour of what it opens, and runs into it.</Page>
      </Sheet>
    </div>
  );
}

export const section: KitSection = { title: 'The path', order: 310, Sample: Path };
