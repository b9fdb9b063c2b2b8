/** A paragraph of the localised texts: a table, a list after its introduction, or plain text. */
export function LegalParagraph({ text }: { text: string }) {
  if (text.startsWith('|')) return <LegalTable lines={text.split('\n')} />;
  const lines = text.split('\n');
  const items = lines.filter(line => line.startsWith('- '));
  if (!items.length) return <p>{emphasize(text)}</p>;
  return (
    <>
      {lines
        .filter(line => !line.startsWith('- '))
        .map(line => (
          <p key={line}>{emphasize(line)}</p>
        ))}
      <ul>
        {items.map(item => (
          <li key={item}>{item.slice(2)}</li>
        ))}
      </ul>
    </>
  );
}

function LegalTable({ lines }: { lines: string[] }) {
  const [head = [], , ...rows] = lines.map(line =>
    line
      .trim()
      .slice(1, -1)
      .split('|')
      .map(cell => cell.trim()),
  );
  return (
    <div className="local-legal-policy-table account-legal-table">
      <table>
        <thead>
          <tr>
            {head.map(cell => (
              <th key={cell} scope="col">
                {cell}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map(([number, subject = '', scope]) => (
            <tr key={subject}>
              <td>{number}</td>
              <th scope="row">{emphasize(subject)}</th>
              <td>{scope}</td>
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}

/** Every other piece stood between double asterisks. */
const emphasize = (text: string) =>
  text.split(/\*\*(.+?)\*\*/).map((piece, at) => (at % 2 ? <strong key={piece}>{piece}</strong> : piece));
