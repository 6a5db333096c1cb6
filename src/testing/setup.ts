// A login that an earlier file of tests has stored would start requests in this one.
localStorage.clear();
