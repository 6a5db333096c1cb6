import { patchRecords } from '@core/records';
import { Comment } from './comment.model';

export type Comments = readonly Comment[];
export type CommentChange = Partial<Comment> & Pick<Comment, 'id' | 'parent_comment'>;

/** Whether the comment, or the one that it answers, is among the comments. */
export function holdsComment(comments: Comments = [], comment: CommentChange): boolean {
  return comments.some(({ id }) => id === threadOf(comment));
}

/** Puts a new comment before the others, and an answer behind those that the comment has already. */
export function addComment(comments: Comments = [], comment: Comment): Comments {
  // If the answer to sending the comment was lost, it may have been loaded with the others since.
  const withoutIt = (list: Comments) => list.filter(({ id }) => id !== comment.id);
  return comment.parent_comment
    ? changeAnswers(comments, comment, (answers) => [...withoutIt(answers), comment])
    : [comment, ...withoutIt(comments)];
}

export function changeComment(comments: Comments = [], change: CommentChange): Comments {
  return change.parent_comment
    ? changeAnswers(comments, change, (answers) => patchRecords(answers, [change]))
    : patchRecords(comments, [change]);
}

function threadOf({ id, parent_comment }: CommentChange): number {
  return parent_comment ?? id;
}

function changeAnswers(
  comments: Comments,
  answer: CommentChange,
  change: (answers: Comments) => Comments,
): Comments {
  return comments.map((comment) =>
    comment.id === threadOf(answer)
      ? { ...comment, childs: change(comment.childs ?? []) }
      : comment,
  );
}
