/*
 * Draws the parts a list is made of in fixed states, as one section of the kit: member rows at
 * rest, hovered and focused, conversations, settings, labelled values, disclosures and a timeline.
 * The texts stand in the markup, while the faces come from the people of the kit's samples. Two
 * pieces of state live in the component, one for the heading and one for the switch, and neither
 * reaches the other parts.
 */
import { useState } from 'react';
import { Switch } from '#ui/choices/Switch.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Count } from '#ui/controls/Count.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import type { KitSection } from '#ui/kit/kitSection.ts';
import { people } from '#ui/kit/samples.ts';
import { PathNav } from '#ui/layout/PathNav.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { Presence } from '#ui/people/Presence.tsx';
import { Disclosure } from './Disclosure.tsx';
import { KeyValue } from './KeyValue.tsx';
import { ListHeading } from './ListHeading.tsx';
import { ListRow } from './ListRow.tsx';
import { MoveButtons } from './MoveButtons.tsx';
import { SettingRow } from './SettingRow.tsx';
import { Timeline } from './Timeline.tsx';
import './rows.kit.css';

/**
 * Goes where a row or the move buttons take a handler but a press has nothing to change here. The
 * rows that hold a Follow button or the move buttons get no onClick of their own.
 */
const nothing = () => {};

/**
 * Takes who as a key of people, so that a name missing from the samples fails the type check.
 * Without a status the person is online: face('mira', 34) needs no third argument. The image text
 * stays empty because the row's title already names the person.
 */
const face = (who: keyof typeof people, size: number, status: 'online' | 'idle' | 'offline' = 'online') => (
  <MemberAvatar member={people[who]} size={size} imageAlt="">
    <Presence status={status} />
  </MemberAvatar>
);

function Rows() {
  // Turns the heading alone. The rows beneath it are drawn whether it is open or not.
  const [open, setOpen] = useState(true);
  // The switch shows what is held here, so without this state a press would not stay. The setter
  // is passed as it is and takes the new value straight from onChange. Nothing else reads it, so
  // motion on the page stays as it was.
  const [isStill, setStill] = useState(false);
  return (
    <>
      <div>
        <ListHeading title="Members" count={3} open={open} onToggle={() => setOpen(!open)} />
        <ListRow start={face('noor', 34, 'offline')} title="Noor de Vries" detail="rest" absent onClick={nothing} />
        <ListRow start={face('mira', 34)} title="Mira Kowalska" detail="hover" onClick={nothing} data-shown="hover" />
        <ListRow start={face('emre', 34)} title="Emre Yıldız" detail="focus" onClick={nothing} data-shown="focus" />
        <ListRow
          start={face('ines', 32, 'offline')}
          title="Inés Prado"
          detail="3 shared communities"
          end={<Button size="s">Follow</Button>}
        />
        <ListRow
          title="Workbench"
          detail="the last one"
          end={
            <MoveButtons up="Move up: Workbench" down="Move down: Workbench" canUp canDown={false} onMove={nothing} />
          }
        />
      </div>
      <PathNav label="Messages" next="page" className="ui-kit-conversations">
        <ListRow
          size="l"
          start={face('mira', 42)}
          title="Mira Kowalska"
          detail="typing…"
          end="09:41"
          current
          onClick={nothing}
        />
        <ListRow
          size="l"
          start={face('deniz', 42)}
          title="Deniz Akın"
          detail="The contract is in the shared folder"
          end={
            <>
              09:02
              <Count value={1} />
            </>
          }
          unread
          onClick={nothing}
        />
        <ListRow
          size="l"
          start={face('jonas', 42, 'idle')}
          title="Jonas Weber"
          detail="Missed voice call"
          end="Mon"
          onClick={nothing}
        />
      </PathNav>
      <div>
        <SettingRow
          label="Invitations"
          hint="They end after a week"
          control={<IconButton icon="refresh" label="Renew invitations" />}
        />
        <SettingRow
          label="Reduce motion"
          hint="Panels and menus appear without moving"
          control={<Switch aria-label="Reduce motion" checked={isStill} onChange={setStill} />}
        />
      </div>
      <KeyValue
        rows={[
          { label: 'Requester', value: '9f31c0a2' },
          { label: 'Assignee', value: 'Deniz Akın' },
          { label: 'Due', value: 'Today, 16:55', tone: 'ember' },
        ]}
      />
      <Disclosure open heading="What the requester sees">
        <p>Only the answers, never internal notes.</p>
      </Disclosure>
      <Disclosure heading="Earlier requests">
        <p>None in the last year.</p>
      </Disclosure>
      <Timeline
        rows={[
          { id: '3', title: 'Status: Open → Pending', detail: 'Deniz Akın · 09:31' },
          { id: '2', title: 'Internal note', text: 'Same graphics driver as last week.', detail: 'Deniz Akın · 09:30' },
          { id: '1', title: 'Request received', detail: '08:55' },
        ]}
      />
    </>
  );
}

/**
 * Hands over the component and not a drawn element: its hooks may run only while React renders it.
 */
export const section: KitSection = { title: 'Rows', order: 660, Sample: Rows };
