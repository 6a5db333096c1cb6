/*
 * Runs addresses through the check and expects either their full form or null, with relative ones
 * resolved against the page.
 */
import { safeAddress } from './safe-address';

describe('safeAddress', () => {
  const ownObject = URL.createObjectURL(new Blob(['party']));

  it.each([
    ['https://example.com/a?b=1', 'https://example.com/a?b=1'],
    ['http://example.com/', 'http://example.com/'],
    ['/media/plan.pdf', `${location.origin}/media/plan.pdf`],
    [ownObject, ownObject],
    ['', null],
    [null, null],
    ['http://', null],
    ['javascript:alert(1)', null],
    [' java\nscript:alert(1)', null],
    ['data:text/html,<script>alert(1)</script>', null],
    ['file:///etc/passwd', null],
    ['intent://scan/#Intent;end', null],
    [`blob:https://example.com/${crypto.randomUUID()}`, null],
  ])('makes of "%s": %s', (address, safe) => {
    expect(safeAddress(address)).toBe(safe);
  });
});
