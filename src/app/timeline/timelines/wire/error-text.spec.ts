/*
 * Checks which text the user gets for each shape of refusal: a plain detail, messages under a
 * series, coded problems, or a body that cannot be read.
 */
import { errorText } from './error-text';

/**
 * Brackets show that a text was looked up by key rather than passed through. The one key without a
 * translation leads to the fallback.
 */
const texts = { find: (key: string) => (key === 'unheard_of' ? null : `[${key}]`) };

describe('errorText', () => {
  it.each([
    [{ detail: 'Not found.' }, '[404_not_found]'],
    [{ detail: 'No way' }, 'No way'],
    [{ series: { enddate: ['Dieses Feld darf nicht null sein.'] } }, '[400_enddate_null]'],
    [{ series: { enddate: ['Early', { code: 'x', message: 'Odd' }] } }, 'Early,Odd'],
    [{ series: {} }, '[unknown_error]'],
    [
      { occurences: [{ code: 'limit_reached' }], title: [{ code: 'blank' }] },
      '[400_limit_reached]',
    ],
    [{ start: [{ code: 'not_available' }], end: [{ code: 'already_booked' }] }, '[already_booked]'],
    [{ start: [{ code: 'unheard_of' }] }, '[unknown_error]'],
    ['<html>Bad gateway</html>', '[unknown_error]'],
    [new ProgressEvent('error'), '[unknown_error]'],
    [null, '[unknown_error]'],
  ])('tells %j as %s', (error, text) => {
    // The body goes under `error`, where errorText looks for it.
    expect(errorText({ error }, texts)).toBe(text);
  });
});
