/*
 * Checks the rules of posts at a fixed time, `NOW`, so that no result depends on the clock. One
 * table puts the same two bounds into publication and importance, which read them differently; the
 * other changes one field of a post and tells whether that counts as a change.
 */
import { newsPost, NOW } from '@testing/news-server';
import { isImportantAt, isOutsidePublication, isPostChanged } from './post-rules';

const BEFORE = new Date(NOW - 1000).toISOString();
const AFTER = new Date(NOW + 1000).toISOString();

describe('Rules of posts', () => {
  // Without bounds a post is published but not important, as state 2 needs at least one bound.
  // With just an end one second ahead, it is both.
  it.each([
    { from: null, until: null, outside: false, important: false },
    { from: BEFORE, until: null, outside: false, important: true },
    { from: AFTER, until: null, outside: true, important: false },
    { from: null, until: BEFORE, outside: true, important: false },
    { from: null, until: AFTER, outside: false, important: true },
    { from: BEFORE, until: AFTER, outside: false, important: true },
  ])('follow the time from $from until $until', ({ from, until, outside, important }) => {
    const post = newsPost(1, {
      publish_from: from,
      publish_until: until,
      is_important_state: 2,
      important_from: from,
      important_until: until,
    });
    expect(isOutsidePublication(post, NOW)).toBe(outside);
    expect(isImportantAt(post, NOW)).toBe(important);
    // In any state other than 2 the flag decides alone, even where the bounds say otherwise.
    expect(isImportantAt({ ...post, is_important_state: 1, is_important: true }, NOW)).toBe(true);
  });

  // A new title by itself doesn't count; `updated_at` has to differ too. Creation times are
  // compared in milliseconds, so a `Date` equals the string it was made from. A video counts once
  // it is transcoded, and a missing list equals an empty one.
  it.each([
    { change: { title: 'New' }, changed: false },
    { change: { videos: [], images: [] }, changed: false },
    { change: { created_at: new Date(newsPost(1).created_at) }, changed: false },
    { change: { created_at: AFTER }, changed: true },
    { change: { updated_at: AFTER }, changed: true },
    { change: { like_count: 1 }, changed: true },
    { change: { comments_count: 1 }, changed: true },
    { change: { images: [{ id: 1, url: '' }] }, changed: true },
    {
      change: { videos: [{ id: 1, video: '', thumbnail: '', is_transcoded: true }] },
      changed: true,
    },
    {
      change: { videos: [{ id: 1, video: '', thumbnail: '', is_transcoded: false }] },
      changed: false,
    },
  ])('tell by $change whether a post changed: $changed', ({ change, changed }) => {
    expect(isPostChanged(newsPost(1), newsPost(1, change))).toBe(changed);
  });
});
